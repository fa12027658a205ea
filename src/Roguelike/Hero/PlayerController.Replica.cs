namespace Roguelike.Hero;

/// <summary>A hero between the machine that simulates him and the one whose player he obeys.</summary>
public sealed partial class PlayerController
{
    /// <summary>The way to the far player's machine; null for everyone whose player sits here.</summary>
    public HeroNetwork? FarPlayer => ViewOwnedRemotely ? Get<HeroNetwork>() : null;

    /// <summary>On his player's machine: the bow as the host draws it.</summary>
    public void WireAim(float draw, CombatTargetComponent? target) => (AimDraw, AimTarget) = (draw, draw >= 0 ? target : null);

    public void WireConcealed(bool hidden)
    {
        if (hidden == IsConcealed) return;
        IsConcealed = hidden;
        ConcealedLook.For(Owner).On = hidden;
    }
}
