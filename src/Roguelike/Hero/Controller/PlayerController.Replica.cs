namespace Roguelike.Hero;

/// <summary>A hero between the machine that simulates him and the one whose player he obeys.</summary>
public sealed partial class PlayerController
{
    /// <summary>The way to the far player's machine; null for everyone whose player sits here.</summary>
    public HeroNetwork? FarPlayer => ViewOwnedRemotely ? Get<HeroNetwork>() : null;

    /// <summary>How many slots his bar has. A client knows it from his own village.</summary>
    public int AbilitySlots => RoguelikeNetworkManager.IsRemoteClient
        ? ValorGifts.Has(MetaSave.Current, ValorGifts.SixthSlot) ? AbilityBar.SlotCount : AbilityBar.BaseSlots
        : Abilities != null ? Abilities.Capacity : AbilityBar.BaseSlots;

    /// <summary>What a slot of his bar holds, if anything. A client knows it from the host.</summary>
    public string? AbilityIn(int slot) => RoguelikeNetworkManager.IsRemoteClient && Get<HeroNetwork>() is { } net
        ? net.Slot(slot).Name
        : Abilities.OrNull()?.Get(slot).OrNull()?.AbilityName;

    /// <summary>On his player's machine: the bow as the host draws it.</summary>
    public void WireAim(float draw, CombatTargetComponent? target) => (AimDraw, AimTarget) = (draw, draw >= 0 ? target : null);

    public void WireConcealed(bool hidden)
    {
        if (hidden == IsConcealed) return;
        IsConcealed = hidden;
        ConcealedLook.For(Owner).On = hidden;
    }
}
