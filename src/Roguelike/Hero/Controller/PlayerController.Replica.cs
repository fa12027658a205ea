namespace Roguelike.Hero;

/// <summary>A hero whose player may sit at another machine than the one that simulates him.</summary>
public sealed partial class PlayerController
{
    /// <summary>The connection to the hero's player on another machine, or null if he is played here.</summary>
    public HeroNetwork? RemotePlayer => ViewOwnedRemotely ? Get<HeroNetwork>() : null;

    /// <summary>Whether the hero's player sits at another machine. This also holds on guests' machines.</summary>
    private bool IsPlayedElsewhere => ViewOwnedRemotely || Get<HeroNetwork>() is { IsReplica: true } net && !net.Identity.IsMine;

    /// <summary>Number of slots in the hero's bar. A guest knows it from his own village.</summary>
    public int AbilitySlots
    {
        get
        {
            if (RoguelikeNetworkManager.IsRemoteClient)
                return ValorGifts.Has(MetaSave.Current, ValorGifts.SixthSlot) ? AbilityBar.SlotCount : AbilityBar.BaseSlots;
            return Abilities != null ? Abilities.Capacity : AbilityBar.BaseSlots;
        }
    }

    /// <summary>Name of the ability in a slot of the hero's bar, or null. A guest knows it from the host.</summary>
    public string? AbilityName(int slot) => RoguelikeNetworkManager.IsRemoteClient && Get<HeroNetwork>() is { } net
        ? net.Slot(slot).Name
        : Abilities.OrNull()?.Get(slot).OrNull()?.AbilityName;

    /// <summary>Called on the player's machine with the state of the bow on the host.</summary>
    public void WireAim(float draw, CombatTargetComponent? target)
    {
        (AimDraw, AimTarget) = (draw, draw >= 0 ? target : null);
        if (draw < 1) return;
        // The strain ends at full draw, by which the player hears that he may let go.
        JuiceKit.StopHeavyCharge(chargeSound);
        chargeSound = null;
    }

    /// <summary>Called on a guest's machine when an abrek has thrown his smoke, and when he could do so again.</summary>
    public void WireSmoke(bool spent) => vanishReadyAt = spent ? double.PositiveInfinity : 0;

    public void WireConcealed(bool hidden)
    {
        if (hidden == IsConcealed) return;
        IsConcealed = hidden;
        ConcealedLook.For(Owner).On = hidden;
    }
}
