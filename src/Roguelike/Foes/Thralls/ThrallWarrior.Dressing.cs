namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    private FoeKind kind = FoeKind.Thrall;

    public override FoeKind Kind => kind;

    /// <summary>Sets the kind that a template makes, and returns the thrall.</summary>
    public ThrallWarrior SetFirstKind(FoeKind own)
    {
        kind = own;
        return this;
    }

    /// <summary>Turns a plain thrall into another kind, with its clothes, equipment and abilities. Called on every machine.</summary>
    public void SetKind(FoeKind other)
    {
        if (kind == other) return;
        kind = other;
        if (other.Size != 1) Transform.LocalScale = new(other.Size);
        var shown = Owner.GetInChildren<SkinnedMeshRenderer>();
        if (shown != null && FighterTemplates.ClothesMaterial(other) is { } coat) shown.Material = coat;
        if (other.HealthFactor != 1) Toughen(other.HealthFactor);
        other.Equip?.Invoke(this);
        ability = Get<ThrallAbility>();
        if (!RoguelikeNetworkManager.IsRemoteClient) Log.Info($"[Roguelike] thrall variant: {other}");
    }

    internal void Toughen(float factor)
    {
        if (Health != null && !RoguelikeNetworkManager.IsRemoteClient) SetHealth(Health.MaxHealth * factor);
    }
}
