namespace Roguelike.Foes;

/// <summary>
/// Rozer Adodu, the giantess in steel, a great boss. She leaps at distant heroes, cuts at near ones, guards herself under pressure, and
/// fights harder with each third of her health that she loses.
/// </summary>
public sealed class SeskaBoss : GreatBoss
{
    /// <summary>Seconds after the choice of a move until it can be chosen again.</summary>
    private const float LeapCooldown = 7, ThrustCooldown = 6, GuardCooldown = 9, FeintCooldown = 12;

    /// <summary>Factor for how often Seska leaps while she rages.</summary>
    private const float RageLeapRate = 1.4f;

    /// <summary>Hits within <see cref="PressureWindow"/> seconds after which Seska guards herself.</summary>
    private const int PressureHits = 3;

    /// <summary>Seconds for which a hit counts.</summary>
    private const float PressureWindow = 2.5f;

    private readonly Queue<double> hitTimes = [];
    private readonly Dictionary<string, double> readyAt = [];
    private SeskaMoves moves = null!;
    private float lastHealth;

    public override UltimateBoss Definition => UltimateBoss.Seska;

    public static void Make(UlmarGiant giant)
    {
        var she = giant.Add<SeskaBoss>();
        she.moves.Damage = giant.AttackDamage;
        giant.RunSpecial(she.Brain());
        she.Announce("blow", $"knee x{SeskaMoves.HitMultiplier(guarding: false, degreesOffFacing: 0, guardArc: 0, kneesExposed: true)}");
    }

    /// <summary>Returns the boss's next move. The first rule that fits decides.</summary>
    /// <param name="distance">Metres to the target.</param>
    /// <param name="readyAt">Game times from which moves may be chosen again.</param>
    /// <param name="recentHits">Number of hits that the boss took in the last moments.</param>
    /// <param name="roll">Random number from 0 to 1.</param>
    public static string Choose(
        float distance, double now, IReadOnlyDictionary<string, double> readyAt, int recentHits, float roll)
    {
        return recentHits >= PressureHits && Ready("guard") ? "guard-thrust"
            : distance > 9 && Ready("leap") ? "leap-combo"
            : distance is > 5.5f and <= 9.5f && Ready("thrust") ? "thrust"
            : distance > 6.5f ? "approach"
            : roll < .2f && Ready("feint") ? "feint-leap"
            : "combo";

        bool Ready(string move) => !readyAt.TryGetValue(move, out var readyFrom) || now >= readyFrom;
    }

    public static Transform? FindTarget(SeskaMoves she) =>
        SceneQuery.Nearest<PlayerController>(she.Transform.Position, static hero => !hero.IsDead).OrNull()?.Transform;

    protected override void OnCreate()
    {
        base.OnCreate();
        moves = Get<SeskaMoves>()!;
        lastHealth = Health.CurrentHealth;
    }

    /// <summary>Chooses one move after another until Seska dies.</summary>
    private IEnumerator<Wait> Brain()
    {
        while (!Health.IsDead)
        {
            moves.Target = FindTarget(moves);
            if (moves.Target == null)
            {
                yield return Wait.Frame;
                continue;
            }
            var raging = moves.Raging = Giant.IsRaging;
            while (hitTimes.TryPeek(out var hit) && Clock.Now - hit > PressureWindow) hitTimes.Dequeue();
            var distance = Ground.Distance(moves.Target.Position, Transform.Position);
            var choice = Choose(distance, Clock.Now, readyAt, hitTimes.Count, Chance.Value);
            if (choice == "approach")
            {
                yield return Wait.For(moves.Approach(5, .5f));
                // If the hero stands right where Seska's walk ends, the walk takes no time. Without this frame the loop would then
                // never end.
                yield return Wait.Frame;
                continue;
            }
            StartCooldowns(choice, raging);
            Log.Info(
                $"[Seska] phase {Phase}: {choice} at {distance:0.0} m, hp {Health.CurrentHealth:0}/{Health.MaxHealth:0}, "
                + $"t={Clock.Now:0.00}{(raging ? ", raging" : "")}");
            yield return Wait.For(choice == "thrust" ? moves.Thrust() : moves.Pattern(choice));
            var pause = Phase switch { 1 => .5f, 2 => .35f, _ => .2f };
            yield return Wait.Seconds(pause * (raging ? .5f : 1));
        }
    }

    private void StartCooldowns(string choice, bool raging)
    {
        var now = Clock.Now;
        var leapReadyAt = now + (raging ? LeapCooldown / RageLeapRate : LeapCooldown);
        switch (choice)
        {
            case "leap-combo":
                readyAt["leap"] = leapReadyAt;
                break;
            case "thrust":
                readyAt["thrust"] = now + ThrustCooldown;
                break;
            case "guard-thrust":
                (readyAt["guard"], readyAt["thrust"]) = (now + GuardCooldown, now + ThrustCooldown);
                hitTimes.Clear();
                break;
            case "feint-leap":
                (readyAt["feint"], readyAt["leap"]) = (now + FeintCooldown, leapReadyAt);
                break;
        }
    }

    protected override void HandleHealth(float current)
    {
        if (current < lastHealth - .01f) hitTimes.Enqueue(Clock.Now);
        lastHealth = current;
        var healthShare = current / MathF.Max(Health!.MaxHealth, 1);
        var phase = healthShare > SecondPhaseHealth ? 1 : healthShare > ThirdPhaseHealth ? 2 : 3;
        if (current <= 0 || phase <= Phase) return;
        Phase = phase;
        moves.Escalate(phase);
        Log.Info($"[Seska] phase {phase} at {healthShare:P0} health, t={Clock.Now:0.0}");
    }
}
