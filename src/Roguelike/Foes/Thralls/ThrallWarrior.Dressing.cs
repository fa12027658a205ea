namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    private FoeKind kind = FoeKind.Thrall;

    public override FoeKind Kind => kind;

    /// <summary>Sets the kind that a template makes, and returns the thrall.</summary>
    public ThrallWarrior SetFirstKind(FoeKind firstKind)
    {
        kind = firstKind;
        return this;
    }

    /// <summary>Turns a plain thrall into another kind, with its clothes, equipment and abilities. Called on every machine.</summary>
    public void SetKind(FoeKind newKind)
    {
        if (kind == newKind) return;
        kind = newKind;
        if (newKind.Size != 1) Transform.LocalScale = new(newKind.Size);
        var body = Owner.GetInChildren<SkinnedMeshRenderer>();
        if (body != null && FighterTemplates.ClothesMaterial(newKind) is { } clothes) body.Material = clothes;
        if (newKind.HealthFactor != 1) Toughen(newKind.HealthFactor);
        newKind.Equip?.Invoke(this);
        ability = Get<ThrallAbility>();
        if (!RoguelikeNetworkManager.IsRemoteClient) Log.Info($"[Roguelike] thrall variant: {newKind}");
    }

    internal void Toughen(float factor)
    {
        if (Health != null && !RoguelikeNetworkManager.IsRemoteClient) SetHealth(Health.MaxHealth * factor);
    }
}
