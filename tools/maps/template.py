"""Writes templates as people would: short values stay in one line."""
import json

WIDTH = 116


def number(value):
    text = f"{value:.3f}".rstrip("0").rstrip(".")
    return "0" if text == "-0" else text


def text(value, indent=0):
    if isinstance(value, float):
        return number(value)
    if isinstance(value, (list, tuple)):
        parts, ends = [text(part, indent + 2) for part in value], "[]"
    elif isinstance(value, dict):
        parts, ends = [f"{json.dumps(name)}: {text(part, indent + 2)}" for name, part in value.items()], "{}"
    else:
        return json.dumps(value, ensure_ascii=False)
    line = ", ".join(parts)
    line = f"{{ {line} }}" if ends == "{}" and parts else f"{ends[0]}{line}{ends[1]}"
    if "\n" not in line and len(line) + indent <= WIDTH:
        return line
    inner = " " * (indent + 2)
    return ends[0] + "\n" + ",\n".join(inner + part for part in parts) + "\n" + " " * indent + ends[1]


def node(name=None, position=None, components=(), children=(), **more):
    """A node of a template. What is nothing is left out."""
    result = {}
    if name:
        result["name"] = name
    if position and any(position):
        result["position"] = list(position)
    result |= more
    if components:
        result["components"] = list(components)
    if children:
        result["children"] = list(children)
    return result


def write(path, root):
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(text(root) + "\n")
