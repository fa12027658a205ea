namespace Roguelike.Foes;

/// <summary>
/// Rozer Adodu, the giantess in steel. She leaps at whoever keeps away, cuts at whoever stands near, guards when she is
/// pressed, and grows fiercer with each third of her health that she loses.
/// </summary>
public sealed class SeskaBoss : GreatBoss
{
    private const float LeapCooldown = 7, RageLeapRate = 1.4f, ThrustCooldown = 6, GuardCooldown = 9, FeintCooldown = 12;
    private const int PressureHits = 3;
    private const float PressureWindow = 2.5f;

    private readonly Queue<double> hits = [];
    private readonly Dictionary<string, double> readyAt = [];
    private SeskaMoves moves = null!;
    private float lastHealth;

    public override UltimateBoss Definition => UltimateBoss.Seska;

    public static void Make(UlmarGiant giant)
    {
        var she = giant.Add<SeskaBoss>();
        she.moves.Damage = giant.AttackDamage;
        giant.RunSpecial(she.Brain());
        she.Announce($"knee x{SeskaMoves.HitMultiplier(false, 0, 0, kneesExposed: true)}");
    }

    /// <summary>What she does next. The first rule that fits decides.</summary>
    /// <param name="readyAt">From when on a move may be chosen again.</param>
    /// <param name="recentHits">How often she was hurt in the last moments.</param>
    /// <param name="roll">From 0 to 1.</param>
    public static string Choose(
        float distance, double now, IReadOnlyDictionary<string, double> readyAt, int recentHits, float roll)
    {
        return recentHits >= PressureHits && Ready("guard") ? "guard-thrust"
            : distance > 9 && Ready("leap") ? "leap-combo"
            : distance is > 5.5f and <= 9.5f && Ready("thrust") ? "thrust"
            : distance > 6.5f ? "approach"
            : roll < .2f && Ready("feint") ? "feint-leap"
            : "combo";

        bool Ready(string move) => !readyAt.TryGetValue(move, out var from) || now >= from;
    }

    public static Transform? PreyOf(SeskaMoves she) =>
        SceneQuery.Nearest<PlayerController>(she.Transform.Position, static hero => !hero.IsDead).OrNull()?.Transform;

    protected override void OnCreate()
    {
        base.OnCreate();
        moves = Get<SeskaMoves>()!;
        lastHealth = Health.CurrentHealth;
    }

    private IEnumerator<Wait> Brain()
    {
        while (!Health.IsDead)
        {
            moves.Target = PreyOf(moves);
            if (moves.Target == null)
            {
                yield return Wait.Frame;
                continue;
            }
            var raging = moves.Raging = Giant.IsRaging;
            while (hits.TryPeek(out var hit) && Clock.Now - hit > PressureWindow) hits.Dequeue();
            var distance = Ground.Distance(moves.Target.Position, Transform.Position);
            var choice = Choose(distance, Clock.Now, readyAt, hits.Count, Chance.Value);
            if (choice == "approach")
            {
                yield return Wait.For(moves.Approach(5, .5f));
                // Somebody who stands right at the edge of her walk must not keep her thinking for ever.
                yield return Wait.Frame;
                continue;
            }
            Rest(choice, raging);
            Log.Info(
                $"[Seska] phase {Phase}: {choice} at {distance:0.0} m, hp {Health.CurrentHealth:0}/{Health.MaxHealth:0}, "
                + $"t={Clock.Now:0.00}{(raging ? ", raging" : "")}");
            yield return Wait.For(choice == "thrust" ? moves.Thrust() : moves.Pattern(choice));
            yield return Wait.Seconds((Phase == 1 ? .5f : Phase == 2 ? .35f : .2f) * (raging ? .5f : 1));
        }
    }

    private void Rest(string choice, bool raging)
    {
        var now = Clock.Now;
        var leap = now + (raging ? LeapCooldown / RageLeapRate : LeapCooldown);
        switch (choice)
        {
            case "leap-combo":
                readyAt["leap"] = leap;
                break;
            case "thrust":
                readyAt["thrust"] = now + ThrustCooldown;
                break;
            case "guard-thrust":
                (readyAt["guard"], readyAt["thrust"]) = (now + GuardCooldown, now + ThrustCooldown);
                hits.Clear();
                break;
            case "feint-leap":
                (readyAt["feint"], readyAt["leap"]) = (now + FeintCooldown, leap);
                break;
        }
    }

    protected override void HandleHealth(float current)
    {
        if (current < lastHealth - .01f) hits.Enqueue(Clock.Now);
        lastHealth = current;
        var left = current / MathF.Max(Health!.MaxHealth, 1);
        var phase = left > .66f ? 1 : left > .33f ? 2 : 3;
        if (current <= 0 || phase <= Phase) return;
        Phase = phase;
        moves.Escalate(phase);
        Log.Info($"[Seska] phase {phase} at {left:P0} health, t={Clock.Now:0.0}");
    }
}
