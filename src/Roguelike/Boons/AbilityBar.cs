namespace Roguelike.Boons;

/// <summary>The slots for a hero's active abilities.</summary>
[OnlyOne]
public sealed partial class AbilityBar : Component
{
    public int Capacity { get; set; } = 5;

    public static AbilityBar For(SceneObject host) => host.Add<AbilityBar>();

    public ActiveAbility? Get(int slot) => null;

    public bool CanUse(int slot) => false;

    public IEnumerator<Wait> Use(int slot) { yield break; }
}
