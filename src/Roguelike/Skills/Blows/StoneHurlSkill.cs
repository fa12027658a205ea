namespace Roguelike.Skills;

/// <summary>A charged heavy blow tears up a boulder and throws it at the farthest foe in range.</summary>
public sealed class StoneHurlSkill : SkillBehaviour
{
    private const float MinCharge = .95f, MaxRange = 26;

    protected override void Subscribe() => Events.HeavyLanded += ThrowBoulder;

    protected override void Unsubscribe() => Events.HeavyLanded -= ThrowBoulder;

    private void ThrowBoulder(Vector3 point, float charge)
    {
        if (charge < MinCharge || FindFarthestFoe().OrNull() is not { } target) return;
        var from = At + Vector3.UnitY * 1.6f;
        var flight = Math.Clamp(Vector3.Distance(from, target.Position) / 16, .45f, 1.5f);
        UlmarRock.Throw(Body, from, target.Position, damage: 46 + 18 * (Level - 1), flight, scale: .95f, radius: 2.6f);
        CoopFx.Show(CoopFx.Kind.SpawnDust, At, .8f);
        Announce("HURLED", new(.8f, .78f, .7f));
        Log.Info("[Roguelike] stone hurled");
    }

    private CombatTargetComponent? FindFarthestFoe()
    {
        CombatTargetComponent? farthest = null;
        var greatest = 0f;
        foreach (var candidate in SceneQuery.All<CombatTargetComponent>())
        {
            if (!Hostiles.AreHostile(candidate, Body)) continue;
            var distance = Ground.Distance(candidate.Position, At);
            if (distance > greatest && distance < MaxRange) (farthest, greatest) = (candidate, distance);
        }
        return farthest;
    }
}
