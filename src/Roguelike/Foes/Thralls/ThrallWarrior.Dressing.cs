namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    private FoeKind kind = FoeKind.Thrall;

    public override FoeKind Kind => kind;

    /// <summary>What his template is made to be.</summary>
    public ThrallWarrior BornAs(FoeKind own)
    {
        kind = own;
        return this;
    }

    /// <summary>Makes a plain thrall one of another kind, with all that he wears and carries, on every machine.</summary>
    public void Become(FoeKind other)
    {
        if (kind == other) return;
        kind = other;
        if (other.Size != 1) Transform.LocalScale = new(other.Size);
        var shown = Owner.GetInChildren<SkinnedMeshRenderer>();
        if (shown != null && Troupe.Coat(other) is { } coat) shown.Material = coat;
        if (other.Toughness != 1) Toughen(other.Toughness);
        other.Become?.Invoke(this);
        trade = Get<ThrallTrade>();
        if (!RoguelikeNetworkManager.IsRemoteClient) Log.Info($"[Roguelike] thrall variant: {other}");
    }

    internal void Toughen(float factor)
    {
        if (Health != null && !RoguelikeNetworkManager.IsRemoteClient) SetHealth(Health.MaxHealth * factor);
    }
}
