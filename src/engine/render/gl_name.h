#pragma once

/// The name of an OpenGL object. It reads as none once its context is gone, so that the owner makes the object again at
/// its next use.
class GlName final {
public:
    using Deleter = void (*)(unsigned name);

    explicit GlName(Deleter deleter) : _deleter(deleter) {}
    ~GlName() { Reset(); }
    GlName(GlName&& other) noexcept;
    GlName& operator=(GlName&& other) noexcept;

    bool IsNone() const;
    unsigned Get() const { return _name; }
    void Set(unsigned name);
    void Reset();

    static GlName Buffer();
    static GlName VertexArray();
    static GlName Texture();
    static GlName Framebuffer();
    static GlName Renderbuffer();
    static GlName Program();

private:
    Deleter _deleter;
    unsigned _name = 0;
    int _context = 0;
};
