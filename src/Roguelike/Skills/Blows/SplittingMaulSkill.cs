namespace Roguelike.Skills;

/// <summary>A fully charged heavy blow cracks giants and rivals open, so that the hero does them more damage for a while.</summary>
public sealed class SplittingMaulSkill : SkillBehaviour
{
    /// <summary>Share by which the hero does a cracked body more damage, and seconds for which it stays cracked.</summary>
    private const float Bonus = .2f, Seconds = 6;

    /// <summary>Metres from the place of the blow to a body's edge up to which the body is cracked.</summary>
    private const float Reach = 3.5f;

    private readonly Dictionary<CombatTargetComponent, double> cracked = [];

    protected override void Subscribe()
    {
        Events.HeavyLanded += CrackBodies;
        Events.AddDamageScaler(DamageScale);
    }

    protected override void Unsubscribe()
    {
        Events.HeavyLanded -= CrackBodies;
        Events.RemoveDamageScaler(DamageScale);
    }

    private float DamageScale(CombatTargetComponent victim) => cracked.TryGetValue(victim, out var until) && Clock.Now < until ? 1 + Bonus : 1;

    private void CrackBodies(Vector3 point, float charge)
    {
        if (charge < .999f) return;
        foreach (var giant in SceneQuery.All<UlmarGiant>())
        {
            var body = giant.Self;
            if (body == null || !body.IsAlive || !TryCrack(body, point, 3)) continue;
            Log.Info($"[Roguelike] splitting maul cracks {giant.Name}");
        }
        foreach (var rival in SkillTargeting.Rivals(Body))
            if (TryCrack(rival, point, 2))
                Log.Info(
                    $"[PvP] splitting maul: {PvpMatch.Name(Owner)} cracks {PvpMatch.Name(rival.Owner)}, +{Bonus * 100:0}% from him for {Seconds:0}s");
    }

    /// <summary>Makes a body more vulnerable if the blow came down beside it. Returns whether it did.</summary>
    private bool TryCrack(CombatTargetComponent body, Vector3 point, float height)
    {
        if (Ground.Distance(body.Position, point) > MeleeStrike.BodyRadius(body) + Reach) return false;
        cracked[body] = Clock.Now + Seconds;
        ShowTextOver(body, "CRACKED", new(.95f, .75f, .45f), height);
        return true;
    }
}
