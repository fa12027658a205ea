using Engine.Input;

namespace Engine.Canvas;

/// <summary>A control that a pointer can press. Once pressed it also gets the release, wherever that happens.</summary>
public interface IPointerTarget
{
    void Press(in Pointer pointer);

    void Drag(in Pointer pointer);

    /// <param name="inside">Whether the pointer is still over the control.</param>
    void Release(in Pointer pointer, bool inside);

    /// <summary>Called instead of a release when another control took over the press, or the window lost the pointer.</summary>
    void Cancel(in Pointer pointer) => Release(pointer, inside: false);
}
