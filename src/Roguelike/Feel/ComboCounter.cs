namespace Roguelike.Feel;

/// <summary>Counts the blows that a hero lands in a row.</summary>
[OnlyOne]
public sealed partial class ComboCounter : Component
{
    public int Count => 0;

    public static ComboCounter For(SceneObject host) => host.Add<ComboCounter>();
}
