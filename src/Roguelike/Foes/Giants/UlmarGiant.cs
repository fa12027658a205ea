namespace Roguelike.Foes;

/// <summary>
/// A giant of the mountains. He walks to the nearest target, turns slowly, and announces every blow. Some have a trait that sets them
/// apart: a warlord leads his wave, rages below half his health, and can't be outflanked for long.
/// </summary>
public sealed partial class UlmarGiant : Foe
{
    /// <summary>Share of the attack range at which the giant stops walking on.</summary>
    private const float StopRangeShare = .85f;

    private const float Never = float.MaxValue;

    // Game time from which heroes have stood too close to a hurler, or -1.
    private double crowdedSince = -1;

    public UlmarGiant()
    {
        MoveSpeed = 2.4f;
        TurnSpeed = 200;
        AttackRange = 3.4f;
        WindupSeconds = .85f;
    }

    public override FoeKind Kind => FoeKind.Giant;

    public float BaseDamage { get; set; } = 26;

    /// <summary>Degrees.</summary>
    public float AttackArc { get; set; } = 100;

    public float RecoverySeconds { get; set; } = 1.6f;

    /// <summary>Health that a blow must cost to make the giant flinch.</summary>
    public float FlinchThreshold { get; set; } = 75;

    public float AttackDamage => BaseDamage * SmithRage;

    public bool Busy => IsAttacking || IsFlinching || IsDead;

    /// <summary>Place above the giant where texts and steam appear.</summary>
    public Vector3 TellPoint => Self != null ? Self.AimPoint.Position : At + Vector3.UnitY * 2;

    protected override void OnUpdate()
    {
        if (RoguelikeNetworkManager.IsRemoteClient)
        {
            ShowSteam();
            return;
        }
        if (warlordEnraged && !IsDead) TickRage();
        if (!Busy) Fight();
    }

    protected override void OnLateUpdate()
    {
        if (oneEyed && !IsDead) CountLostSight();
    }

    private void Fight()
    {
        SeekTarget();
        if (Target == null || !Target.IsAlive)
        {
            Target = null;
            return;
        }
        var toTarget = OffsetTo(Target.Position);
        if (IsTwistDue(toTarget))
        {
            Run(TwistRoutine());
            return;
        }
        toTarget = LastSeenOffset(toTarget);
        var distance = toTarget.Length();
        if (searching)
        {
            Face(toTarget, SearchTurnRate);
            if (distance > StopRangeShare * AttackRange) Walk(toTarget.Unit() * (MoveSpeed / 2));
            return;
        }
        Face(toTarget, raging ? RageTurn : 1);
        var offFacing = Angles.Between(Forward, toTarget);
        if (affix == UlmarAffix.Warlord && TryFarAttack(distance, offFacing)) return;
        if (affix == UlmarAffix.Hurler) FightAsHurler(toTarget, distance, offFacing);
        else if (distance > StopRangeShare * AttackRange) Approach(toTarget, StopRangeShare * AttackRange);
        else if (offFacing < 35) Run(AttackRoutine());
    }

    /// <summary>Lets a warlord attack from a distance. Returns whether he does.</summary>
    private bool TryFarAttack(float distance, float offFacing)
    {
        if (blind) return false;
        if (smith == null && distance is > 4 and < 17 && Clock.Now >= nextMillstoneAt && offFacing < 45) Run(MillstoneRoutine());
        else if (distance is > 8 and < 14 && offFacing < 25) Run(ThrowRoutine());
        else return false;
        return true;
    }

    /// <summary>Fights as a hurler: he keeps his distance, but throws at close range if he is crowded for too long.</summary>
    private void FightAsHurler(Vector3 toTarget, float distance, float offFacing)
    {
        if (distance < 7)
        {
            if (crowdedSince < 0) crowdedSince = Clock.Now;
            if (Clock.Now - crowdedSince <= 1.5f)
            {
                Walk(toTarget.Unit() * (-.9f * MoveSpeed));
                return;
            }
            crowdedSince = -1;
            Run(ThrowRoutine());
            return;
        }
        crowdedSince = -1;
        if (distance > 17) Approach(toTarget, 17);
        else if (offFacing < 25) Run(ThrowRoutine());
    }

    /// <param name="reach">Metres from the target from which the giant needn't get nearer.</param>
    private void Approach(Vector3 toTarget, float reach)
    {
        var way = WayPastObstacles(toTarget, reach)
            ?? SteerAssist.Around(At, ArenaPassage.WayTo(At, toTarget).Unit(), 3.5f);
        Walk(way.Unit() * MoveSpeed);
        FreeIfStuck(toTarget);
    }
}
