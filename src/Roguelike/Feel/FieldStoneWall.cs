namespace Roguelike.Feel;

/// <summary>A stacked wall that stands for a while. If it was built to fall, it comes down on the foes that crowd it.</summary>
public sealed class FieldStoneWall : Component
{
    /// <summary>Number of foes beside the wall who make it fall before its time.</summary>
    private const int CrowdToCollapse = 2;

    /// <summary>Seconds after which a crowd can make the wall fall.</summary>
    private const float ArmDelay = 1.5f;

    /// <summary>Metres beyond half the wall's width within which foes crowd it, and within which its fall hits them.</summary>
    private const float CrowdReach = 1.5f, FallReach = 1.6f;

    /// <summary>Seconds for which a thrall who was hit can't fight.</summary>
    private const float FalterSeconds = 1.4f;

    private CombatTargetComponent? owner;
    private float collapseDamage, width;
    private double expiresAt, armedAt;

    /// <param name="damageOnCollapse">Damage to the foes beside it, or 0 for a wall that doesn't fall.</param>
    public void Configure(float lifetime, float damageOnCollapse, float wallWidth, PlayerController? stacker)
    {
        expiresAt = Clock.Now + lifetime;
        armedAt = Clock.Now + ArmDelay;
        collapseDamage = damageOnCollapse;
        width = wallWidth;
        owner = stacker != null ? stacker.Targetable : null;
    }

    /// <summary>Shows the wall to a player who has just joined, and lets his hero walk through it like all others of a party.</summary>
    public void ShowTo(Connection joiner)
    {
        if (!PvpMatch.Active && joiner.Player.OrNull()?.Get<CharacterBody>() is { } hero) Get<BoxCollider>()!.Ignore(hero);
        joiner.Send(new CoopFx.FxMessage(
            CoopFx.Kind.StoneWall, Transform.Position with { Y = width }, (float)(expiresAt - Clock.Now),
            CoopProps.PackYaw(Ground.Yaw(Transform.Forward))));
    }

    protected override void OnUpdate()
    {
        var isExpired = Clock.Now >= expiresAt;
        if (collapseDamage > 0 && (isExpired || Clock.Now >= armedAt && Crowded())) Collapse();
        else if (!isExpired) return;
        Owner.Destroy();
        Enabled = false;
    }

    private bool Crowded() =>
        owner != null
        && Hostiles.Count(Transform.Position, owner, width / 2 + CrowdReach) >= (PvpMatch.Active ? 1 : CrowdToCollapse);

    private void Collapse()
    {
        var at = Transform.Position;
        JuiceKit.SlamDust(at, 1.5f);
        JuiceKit.PlaySlam(at);
        GameFeel.Hitstop(.07f);
        var caught = 0;
        if (owner != null)
            foreach (var target in SceneQuery.All<CombatTargetComponent>())
                if (Hostiles.AreHostile(target, owner) && Ground.Distance(target.Position, at) <= width / 2 + FallReach)
                {
                    FallOn(target);
                    caught++;
                }
        CoopFx.Send(CoopFx.Kind.Slam, at);
        CoopFx.Send(CoopFx.Kind.StoneWall, at, reliable: true);
        Log.Info($"[Roguelike] field-stones came down, {caught} caught");
    }

    private void FallOn(CombatTargetComponent target)
    {
        DamageRequest blow = new(collapseDamage, canEvade: false);
        if (PvpMatch.Active)
        {
            var dealt = MeleeStrike.Strike(owner, target, blow);
            Log.Info(
                $"[PvP] field-stones: {PvpMatch.Name(owner!.Owner)}'s wall comes down on {PvpMatch.Name(target.Owner)}, dealt {dealt:0}");
        }
        else target.Receiver.ApplyDamage(blow);
        // The flag says that a foe was hurt.
        CoopFx.Show(CoopFx.Kind.Number, target.AimPoint.Position, collapseDamage, flags: 1);
        var thrall = target.Get<ThrallWarrior>();
        if (thrall != null) thrall.Falter(FalterSeconds);
    }
}
