namespace Roguelike.Abilities;

/// <summary>Challenges a foe to a duel, while the thralls nearby stand back and watch.</summary>
public sealed class TurpalChallengeAbility : ActiveAbility
{
    /// <summary>Metres from the hero within which a foe can be challenged.</summary>
    private const float CallRange = 9;

    /// <summary>Degrees to either side of the hero's direction within which the foe must stand.</summary>
    private const float CallArc = 100;

    /// <summary>Metres from the hero within which thralls are held back.</summary>
    private const float StandOffRadius = 13;

    /// <summary>Metres that the thralls who watch keep away from the hero.</summary>
    private const float RingRadius = 5.5f;

    private readonly List<ThrallWarrior> watchers = [];
    private CombatTargetComponent? challenger;
    private double duelEndsAt, nextHoldRefresh;
    private bool bonusLogged;

    public override string AbilityName => "Turpal's Challenge";

    public override float Cooldown => 20;

    public override CombatTargetComponent? ForcedTarget => DuelStanding ? challenger : null;

    private float Duration => Lasting(8 + ExtraStacks);

    private float Bonus => BonusAt(Level);

    private bool DuelStanding => Hostiles.AreHostile(challenger, Body) && Clock.Now < duelEndsAt;

    public static float BonusAt(int level) => .35f + .1f * ExtraStacksAt(level);

    public override bool CanUse() => !DuelStanding && FindChallenger() != null;

    public override bool WantsAutoUse()
    {
        var called = DuelStanding ? null : FindChallenger();
        return called != null && (called.Get<PlayerController>() != null || FindWatchers(called).Count() > 1);
    }

    public override IEnumerator<Wait> Execute()
    {
        challenger = FindChallenger();
        if (challenger == null) yield break;
        nextHoldRefresh = 0;
        bonusLogged = false;
        duelEndsAt = Clock.Now + Duration;
        Hero.FaceTarget(challenger);
        HoldTheWatchers(challenger);
        Colour call = new(1, .62f, .3f);
        Announce("CALLED OUT", call);
        ShowTextOver(challenger, "CHALLENGED", call);
        JuiceKit.PlayEverywhere(SharedSound.Horn, At);
        CoopFx.Send(CoopFx.Kind.Slam, At);
        Log.Info($"[Roguelike] challenge called, {watchers.Count} standing off");
        if (challenger.Get<PlayerController>() != null)
            Log.Info(
                $"[PvP] turpal's challenge: {PvpMatch.Name(Owner)} calls out {PvpMatch.Name(challenger.Owner)}: "
                + $"+{Bonus * 100:0}% on him for {Duration:0.#}s");
        yield return Wait.Seconds(.2f);
    }

    protected override void Subscribe()
    {
        Events.AddDamageScaler(DamageScale);
        Events.HitLanded += HandleHit;
    }

    protected override void Unsubscribe()
    {
        Events.RemoveDamageScaler(DamageScale);
        Events.HitLanded -= HandleHit;
        challenger = null;
    }

    protected override void OnUpdate()
    {
        if (challenger == null) return;
        if (!challenger.IsAlive) WinDuel();
        else if (!DuelStanding) EndDuel("challenge expired", "TIME CALLED", new(.65f, .65f, .7f));
        else
        {
            if (Clock.Now >= nextHoldRefresh)
            {
                nextHoldRefresh = Clock.Now + 1;
                HoldTheWatchers(challenger);
            }
            watchers.RemoveAll(static watcher => watcher == null);
            foreach (var watcher in watchers) watcher.StandBack(At, RingRadius);
        }
    }

    private float DamageScale(CombatTargetComponent victim)
    {
        if (!ReferenceEquals(victim, challenger) || !DuelStanding) return 1;
        if (PvpMatch.Active && !bonusLogged)
            Log.Info(
                $"[PvP] turpal's challenge: {PvpMatch.Name(Owner)} strikes his called man {PvpMatch.Name(victim.Owner)} x{1 + Bonus:0.##}");
        bonusLogged = true;
        return 1 + Bonus;
    }

    private void HandleHit(CombatTargetComponent victim, float damage, bool crit)
    {
        if (DuelStanding && victim != challenger && watchers.Exists(watcher => watcher != null && watcher.Owner == victim.Owner))
            EndDuel("challenge broken", "OATH BROKEN", new(.8f, .35f, .3f));
    }

    /// <summary>Returns the nearest giant in front of the hero, otherwise a thrall, otherwise a rival player.</summary>
    private CombatTargetComponent? FindChallenger() =>
        NearestBefore(SceneQuery.All<UlmarGiant>()).OrNull() ?? NearestBefore(SceneQuery.All<ThrallWarrior>()).OrNull()
        ?? (PvpMatch.Active ? NearestBefore(SceneQuery.All<PlayerController>()) : null);

    private CombatTargetComponent? NearestBefore<T>(T[] foes)
        where T : Component
    {
        Nearest<CombatTargetComponent> nearest = new(At, CallRange);
        foreach (var foe in foes)
            if (foe != null && foe.Get<CombatTargetComponent>() is { } body && Hostiles.AreHostile(body, Body) && PvpMatch.Allows(Body, body)
                && Hero.Faces(body, CallArc)) nearest.Weigh(body, body.Position);
        return nearest.Found;
    }

    /// <summary>Returns the hostile thralls near the hero, except for the one who is called out and for an ambusher.</summary>
    private IEnumerable<ThrallWarrior> FindWatchers(CombatTargetComponent? called) => SceneQuery.All<ThrallWarrior>().Where(thrall =>
    {
        if (thrall == null || thrall.Kind == FoeKind.Abrek) return false;
        var body = thrall.Get<CombatTargetComponent>();
        return body != called && Hostiles.AreHostile(body, Body) && Ground.Distance(body!.Position, At) <= StandOffRadius;
    });

    private void HoldTheWatchers(CombatTargetComponent called)
    {
        watchers.Clear();
        watchers.AddRange(FindWatchers(called));
        foreach (var watcher in watchers) watcher.Pacify(MathF.Max(.5f, (float)(duelEndsAt - Clock.Now)));
    }

    private void WinDuel()
    {
        var routed = 0;
        foreach (var thrall in FindWatchers(null))
        {
            thrall.Rally();
            thrall.Falter(2);
            routed++;
        }
        challenger = null;
        Announce("THE FIELD IS YOURS", new(1, .85f, .4f));
        // A host's clock moves his guests' heroes too, and their machines don't know that it slows down.
        if (!PvpMatch.Active && !RoguelikeNetworkManager.HasGuests) GameFeel.WaveClearSlomo();
        Log.Info($"[Roguelike] challenge won, {routed} lost heart");
        Events.RaiseDuelWon();
    }

    private void EndDuel(string logText, string shout, Colour colour)
    {
        challenger = null;
        foreach (var thrall in SceneQuery.All<ThrallWarrior>())
            if (thrall != null) thrall.Rally();
        Announce(shout, colour);
        Log.Info($"[Roguelike] {logText}");
    }
}
