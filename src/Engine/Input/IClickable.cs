using Engine.Physics;

namespace Engine.Input;

/// <summary>Something in the world that a player can click. Its object, or one below it, has a collider.</summary>
public interface IClickable
{
    void Click(in Hit hit);
}
