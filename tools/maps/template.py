"""Writes templates as people would: short values stay in one line."""
import json
import textwrap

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
    if ends == "[]" and len(parts) == 1:
        return f"[{text(value[0], indent)}]"
    inner = " " * (indent + 2)
    if ends == "[]" and not set(line) & set('{"\n'):  # numbers fill their lines
        whole = ", ".join(part.replace(" ", "_") for part in parts)  # a point isn't parted
        rows = textwrap.wrap(whole, WIDTH - indent - 2, break_long_words=False, break_on_hyphens=False)
        return "[\n" + "\n".join(inner + row.replace("_", " ") for row in rows) + "\n" + " " * indent + "]"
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
