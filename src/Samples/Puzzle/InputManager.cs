using Engine.Input;

namespace Samples.Puzzle;

/// <summary>Moves the stones by the arrow keys.</summary>
[Requires(typeof(GameManager))]
public sealed class InputManager : Component
{
    private static readonly (Key Key, MoveDirection Direction)[] Keys =
    [
        (Key.Right, MoveDirection.Right), (Key.Left, MoveDirection.Left), (Key.Up, MoveDirection.Up), (Key.Down, MoveDirection.Down),
    ];

    protected override void OnUpdate()
    {
        foreach (var (key, direction) in Keys)
        {
            if (!Input.Down(key)) continue;
            Get<GameManager>()!.Move(direction);
            return;
        }
    }
}
