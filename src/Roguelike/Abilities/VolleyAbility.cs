namespace Roguelike.Abilities;

/// <summary>The hero's war-band throws stones at a foe and at the ground around him.</summary>
public sealed class VolleyAbility : ActiveAbility
{
    /// <summary>Metres from the target to the outer ring on which stones land. Every other stone lands on an inner one.</summary>
    private const float VolleySpread = 3;

    /// <summary>Seconds in which all stones are thrown.</summary>
    private const float VolleySeconds = .8f;

    /// <summary>Damage of a stone in the first wave. Each further wave adds eight percent.</summary>
    private const float StoneDamage = 18;

    public override string AbilityName => "Stone Volley";

    public override float Cooldown => 14;

    private int Stones => 8 + (int)MathF.Round(3 * ExtraStacks);

    public override bool CanUse() => ChargeAbility.KinTarget(Hero) != null;

    public override bool WantsAutoUse()
    {
        var target = ChargeAbility.KinTarget(Hero);
        return target != null && Hostiles.Count(target.Position, Body, 4.5f) > 2;
    }

    public override IEnumerator<Wait> Execute()
    {
        var target = ChargeAbility.KinTarget(Hero);
        if (target == null) yield break;
        Run(Volley(target.Position, Stones));
        JuiceKit.PlayEverywhere(SharedSound.VolleyDrum, At);
        Announce("VOLLEY", ChargeAbility.DrumBronze);
        Log.Info($"{LogMarkers.WarVolley} -> {target.Name} ({Stones} stones)");
    }

    private IEnumerator<Wait> Volley(Vector3 centre, int stones)
    {
        var game = Find.First<RoguelikeGameController>();
        var damage = StoneDamage * (1 + .08f * Math.Max((game != null ? game.CurrentWave : 1) - 1, 0));
        Vector3 backward = -Hero.Transform.Forward, right = Hero.Transform.Right;
        for (var i = 0; i < stones; i++)
        {
            // The first stone flies at the target itself, the others land around it.
            var target = centre;
            if (i > 0)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau / (stones - 1) * i);
                target += new Vector3(cos, 0, sin) * (i % 2 == 1 ? 1.8f : VolleySpread);
            }
            // The stones come from four places side by side, above and behind the hero.
            var from = At + backward * 4 + right * (1.5f * (i % 4 - 1.5f)) + Vector3.UnitY * 4.5f;
            UlmarRock.Throw(Body, from, target, damage, Math.Clamp(Vector3.Distance(from, target) / 18, .7f, 1.3f), scale: .55f, radius: 1.6f);
            yield return Wait.Seconds(VolleySeconds / stones);
        }
    }
}
