namespace Roguelike.Hero;

/// <summary>A hero between the machine that simulates him and the one whose player he obeys.</summary>
public sealed partial class PlayerController
{
    /// <summary>The way to the far player's machine; null for everyone whose player sits here.</summary>
    public HeroNetwork? FarPlayer => ViewOwnedRemotely ? Get<HeroNetwork>() : null;

    /// <summary>Whether a slot of his bar is filled. A client knows it from the host.</summary>
    public bool HasAbility(int slot) => RoguelikeNetworkManager.IsRemoteClient && Get<HeroNetwork>() is { } net
        ? !string.IsNullOrEmpty(net.Slot(slot).Name)
        : Abilities != null && Abilities.Get(slot) != null;

    /// <summary>On his player's machine: the bow as the host draws it.</summary>
    public void WireAim(float draw, CombatTargetComponent? target) => (AimDraw, AimTarget) = (draw, draw >= 0 ? target : null);

    public void WireConcealed(bool hidden)
    {
        if (hidden == IsConcealed) return;
        IsConcealed = hidden;
        ConcealedLook.For(Owner).On = hidden;
    }
}
