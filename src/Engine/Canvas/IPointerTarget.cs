using Engine.Input;

namespace Engine.Canvas;

/// <summary>Something that a pointer can press. Once pressed it gets the release too, wherever that happens.</summary>
public interface IPointerTarget
{
    void Press(in Pointer pointer);

    void Drag(in Pointer pointer);

    /// <param name="inside">Whether the pointer is still over it. False also when something else took the pointer over.</param>
    void Release(in Pointer pointer, bool inside);
}
