namespace Roguelike.Foes;

/// <summary>A kinsman of a hero. He keeps his place beside his leader, fights the foes nearby, and is never killed, only downed.</summary>
public sealed partial class AllyFollower : Component, IDirectionalDefense
{
    /// <summary>Factors for a kinsman's speed and damage while he charges at his leader's word.</summary>
    private const float ChargeSpeedScale = 1.6f, ChargeDamageScale = 1.5f;

    /// <summary>Factor for his health, since he draws foes off his leader.</summary>
    private const float TankHealthScale = 2;

    /// <summary>Seconds until a blow lands.</summary>
    private const float ContactIn = .18f;

    /// <summary>Seconds for which the kinsman then recovers.</summary>
    private const float Recovery = .24f;

    /// <summary>Last metres on the way to a foe in which a kinsman already looks at him, so that he doesn't strike aside.</summary>
    private const float LastSteps = 2;

    /// <summary>Metres from his place beside a foe at which a kinsman stops, and at which he sets out again.</summary>
    private const float ArrivesAt = .6f, LeavesAt = 1.2f;

    /// <summary>Metres from a foe's body from which he needn't step closer.</summary>
    private const float Reach = 1.35f;

    /// <summary>Metres that a kinsman keeps from fire where he stands, and where he means to go.</summary>
    private const float BurnRoom = .5f, FireRoom = 1;

    /// <summary>Metres ahead in which a kinsman looks for what is in his way.</summary>
    private const float LookAhead = 2.5f;

    private static int coatsDealt;

    private CharacterBody? controller;
    private CombatTargetComponent? targetable, currentTarget, chargeTarget;
    private HealthComponent? health;
    private RigAnimator? rig;
    private KinsmanTally tally = null!;
    private Vector3 formationOffset;
    private float flankAngleOffset;
    private double nextAttackTime, nextRetargetTime, chargeUntil, strikeEnds;
    private BodyWalking footing;
    private bool downed, inPlace;

    /// <summary>Factor for the squared distance at which thralls see a kinsman: below 1 he draws them to himself.</summary>
    public static float AggroScale => Tank ? WaveManager.Tuned(BalanceNumbers.KinAggro, .6f) : 1;

    public float MoveSpeed { get; set; } = 6;

    public float TurnSpeed { get; set; } = 540;

    public float AggroRadius { get; set; } = 16;

    public float AttackRange { get; set; } = 2.2f;

    public float AttackDamage { get; set; } = 12;

    public float AttackCooldown { get; set; } = 1.15f;

    public float FollowDistance { get; set; } = 2.5f;

    /// <summary>Meshes in several colours, which kinsmen get in turn. The hero's own colour isn't among them.</summary>
    public IReadOnlyList<Mesh> ColourMeshes { get; set; } = [];

    public PlayerController? Leader { get; private set; }

    public int CoatIndex { get; private set; } = -1;

    public bool IsDowned => downed;

    public bool Charging => Clock.Now < chargeUntil;

    /// <summary>Whether kinsmen guard themselves and draw foes off their leader, unless a developer has turned that off.</summary>
    internal static bool Tank => WaveManager.Tuned(BalanceNumbers.KinTank, 1) >= .5f;

    /// <summary>Whether he stands in fire, or so close that a small step would bring him in.</summary>
    private bool Burns => HazardPatch.FindSafePlace(At, Team, BurnRoom) != At;

    private CombatTeam? Team => targetable != null ? targetable.Membership.Value : null;

    private Vector3 At => Transform.Position;

    private Vector3 Forward => Transform.Forward;

    /// <param name="offset">Place beside the leader, relative to where he faces.</param>
    /// <param name="flankAngle">Degrees around a foe by which this kinsman goes to attack it.</param>
    public void Initialize(PlayerController? leader, Vector3 offset, float flankAngle)
    {
        (Leader, formationOffset, flankAngleOffset) = (leader, offset, flankAngle);
        IgnoreCollisions(leader);
    }

    /// <summary>Makes another hero the leader, beside whom the kinsman keeps the same place.</summary>
    public void ChangeLeader(PlayerController leader) => Initialize(leader, formationOffset, flankAngleOffset);

    public void BoostDamage(float multiplier) => AttackDamage *= multiplier;

    public void BoostSpeed(float multiplier) => MoveSpeed *= multiplier;

    public void BoostVitality(float extraHealth)
    {
        if (health == null) return;
        health.SetMaxHealth(health.MaxHealth + extraHealth, preserveHealthRatio: false);
        health.Heal(extraHealth);
    }

    public void Charge(CombatTargetComponent target, float seconds)
    {
        chargeTarget = target;
        chargeUntil = Clock.Now + seconds;
        nextRetargetTime = 0;
    }

    public void ReviveIfDowned()
    {
        if (!downed || health == null) return;
        downed = retreating = false;
        // On a guest's machine he rallies because his new health has arrived.
        if (!RoguelikeNetworkManager.IsRemoteClient) health.Heal(.6f * health.MaxHealth);
        if (controller != null) controller.Enabled = true;
        if (rig != null) rig.Revive(.15f);
        JuiceKit.RewardGlow(At);
        DamagePopup.SpawnText(At + Vector3.UnitY * 1.6f, "RALLIED", new(.5f, .95f, .55f));
        Log.Info("[Roguelike] ally rallied");
    }

    public void SetColour(int coat)
    {
        if (ColourMeshes.Count == 0) return;
        CoatIndex = coat % ColourMeshes.Count;
        var body = Owner.GetInChildren<SkinnedMeshRenderer>();
        if (body != null) body.Mesh = ColourMeshes[CoatIndex];
    }

    protected override void OnCreate()
    {
        Add<Footfalls>();
        tally = Add<KinsmanTally>();
        controller = Get<CharacterBody>();
        targetable = Get<CombatTargetComponent>();
        health = Get<HealthComponent>();
        rig = Get<RigAnimator>();
        if (health == null) return;
        health.OnHealthChanged += SyncGetUp;
        health.OnDeath += GoDown;
    }

    protected override void OnStart()
    {
        if (!RoguelikeNetworkManager.IsRemoteClient) SetColour(coatsDealt++);
        if (health != null && !RoguelikeNetworkManager.IsRemoteClient)
            health.SetMaxHealth(health.MaxHealth * TankHealthScale, preserveHealthRatio: true);
        MetaProgress.ApplyToAlly(this);
        IgnoreCollisions(Leader);
        foreach (var kinsman in SceneQuery.All<AllyFollower>())
            if (kinsman != this) IgnoreCollisions(kinsman);
    }

    protected override void OnUpdate()
    {
        if (RoguelikeNetworkManager.IsRemoteClient || downed || Leader == null) return;
        if (Clock.Now >= nextRetargetTime || AbrekAmbusher.HoldsOffKin(currentTarget))
        {
            nextRetargetTime = Clock.Now + .4f;
            currentTarget = Charging && targetable != null && Hostiles.AreHostile(chargeTarget, targetable) ? chargeTarget : SquadTarget(Leader);
        }
        if (!Tank || !TankReflexes(Leader))
        {
            // If his foe has just fallen, he goes on as before until he looks for the next one. He would turn to his leader, and back at once.
            if (currentTarget != null) Engage(currentTarget, Leader);
            else Follow(Leader);
        }
        KeepApart(Leader);
    }

    /// <summary>Lets two comrades walk through each other.</summary>
    private void IgnoreCollisions(Component? comrade)
    {
        var theirs = comrade != null ? comrade.Get<CharacterBody>() : null;
        if (controller != null && theirs != null) controller.Ignore(theirs);
    }

    private CombatTargetComponent? SquadTarget(PlayerController leader)
    {
        if (targetable == null) return null;
        Nearest<CombatTargetComponent> nearest = new(leader.Transform.Position, AggroRadius);
        foreach (var candidate in SceneQuery.All<CombatTargetComponent>())
            if (Hostiles.AreHostile(candidate, targetable) && !AbrekAmbusher.HoldsOffKin(candidate)) nearest.Weigh(candidate, candidate.Position);
        return nearest.Found;
    }

    /// <summary>Steps back from a giant's blow, or goes to a place beside the foe and strikes.</summary>
    private void Engage(CombatTargetComponent target, PlayerController leader)
    {
        var toTarget = OffsetTo(target.Position);
        var giant = target.Get<UlmarGiant>();
        if (giant != null && giant.IsWindingUp && toTarget.Length() <= 4)
        {
            Face(toTarget);
            Step(-toTarget.Unit() * 1.25f);
            return;
        }
        if (Clock.Now < strikeEnds)
        {
            Face(toTarget);
            return;
        }
        var toPlace = OffsetTo(PlaceAround(target, leader));
        var reaches = toTarget.Length() <= AttackRange + MeleeStrike.BodyRadius(target);
        // His place moves with each step of his leader. While he reaches his foe, he needn't follow it at once.
        inPlace = toPlace.Length() <= (inPlace && reaches ? LeavesAt : ArrivesAt)
            // If something stands where he would, he strikes from where he is.
            || reaches && controller != null && !SteerAssist.IsFree(controller, At, toPlace, 0);
        if (!inPlace)
        {
            var way = ArenaPassage.WayTo(At, toPlace);
            Face(way.Length() < LastSteps ? toTarget : way);
            Step(way.Unit());
            return;
        }
        Face(toTarget);
        if (!target.IsAlive || Clock.Now < nextAttackTime || !reaches) return;
        nextAttackTime = Clock.Now + AttackCooldown;
        Run(AttackRoutine(target));
    }

    private IEnumerator<Wait> AttackRoutine(CombatTargetComponent target)
    {
        var oldFeel = MeleeStrike.OldAttackFeel;
        float recovery = oldFeel ? .2f : Recovery, contact = oldFeel ? .15f : ContactIn;
        var flipped = Chance.Value > .5f;
        strikeEnds = Clock.Now + contact + recovery;
        if (rig != null) rig.Strike(flipped ? RigAnimator.Action.Light2 : RigAnimator.Action.Light1, contact, recovery);
        var step = oldFeel ? 0 : MeleeStrike.StepIn(OffsetTo(target.Position).Length(), MeleeStrike.BodyRadius(target), Reach, .8f);
        yield return Wait.For(MeleeStrike.Advance(controller, Forward * step, contact));
        JuiceKit.PlayEverywhere(SharedSound.AllySwing, At);
        if (!downed && target != null && target.IsAlive)
            MeleeStrike.ArcDamage(
                targetable, At - Forward * step, Forward, AttackRange + MeleeStrike.BodyRadius(target), 90,
                new(AttackDamage * (Charging ? ChargeDamageScale : 1)));
        yield return Wait.Seconds(recovery);
    }

    private void Step(Vector3 direction, float lookAhead = LookAhead)
    {
        if (controller != null)
            footing.WalkSmoothly(controller, SteerAssist.Around(At, direction, lookAhead) * (MoveSpeed * (Charging ? ChargeSpeedScale : 1)));
    }

    private void Face(Vector3 direction) => BodyWalking.Turn(Transform, direction, TurnSpeed);

    private Vector3 OffsetTo(Vector3 point) => Ground.Flat(point - At);

    private void GoDown()
    {
        downed = true;
        guardUntil = 0;
        if (rig != null) rig.SwordGuard = false;
        StopRoutines();
        if (controller != null) controller.Enabled = false;
    }

    private void SyncGetUp(float current)
    {
        if (RoguelikeNetworkManager.IsRemoteClient && downed && current > 0) ReviveIfDowned();
    }
}
