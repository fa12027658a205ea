using Engine.Input;

namespace Engine.Canvas;

/// <summary>Something that a pointer can press. Once pressed it gets the release too, wherever that happens.</summary>
public interface IPointerTarget
{
    void Press(in Pointer pointer);

    void Drag(in Pointer pointer);

    /// <param name="inside">Whether the pointer is still over it.</param>
    void Release(in Pointer pointer, bool inside);

    /// <summary>The press counts no longer: something else took it over, or the window lost the pointer.</summary>
    void Cancel(in Pointer pointer) => Release(pointer, inside: false);
}
