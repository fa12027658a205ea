using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>
/// Films whether giants turn after a hero who steps aside, at the start of their windup or shortly before the blow. bossface.log
/// describes every frame.
/// </summary>
internal sealed class BossFaceTakes(RunDriver driver, StripFilm film)
{
    /// <summary>
    /// Metres from the giant to the hero, seconds before the blow at which the hero steps aside late, and seconds for which a blow counts
    /// as under way.
    /// </summary>
    private const float HeroDistance = 2.6f, LateStepSeconds = .3f, StrikeSeconds = .12f;

    private readonly PlayerController hero = driver.Hero;
    private readonly List<string> lines = [];

    public IEnumerator<Wait> FilmAll()
    {
        foreach (var variant in new[] { "warlord", "oneeyed", "giant" })
            foreach (var step in new[] { "early-step", "late-step" })
            {
                var giant = StageKit.SpawnFoe(driver, FighterTemplates.Giant, HeroDistance).Get<UlmarGiant>()!;
                if (variant != "giant") giant.ApplyAffix(UlmarAffix.Warlord);
                if (variant == "oneeyed") giant.MakeOneEyed();
                yield return Wait.For(film.Shoot(
                    "giant", $"bossface-{variant}-{step}", giant.Owner, 5.5f, Watch(giant, $"{variant}/{step}", step == "early-step"),
                    variant == "giant" ? 6 : 7.2f));
                if (giant != null) giant.Owner.DestroyNow();
                yield return Wait.Seconds(.3f);
            }
        var file = Path.Combine(film.Root, "bossface.log");
        File.WriteAllLines(file, lines);
        driver.LogEvent($"bossface: {lines.Count} lines -> {file}");
    }

    private IEnumerator<Wait> Watch(UlmarGiant giant, string take, bool stepsEarly)
    {
        var (startedAt, lastHealth, strikeUntil, slamCount) = (Clock.Now, hero.Health!.CurrentHealth, -1.0, 0);
        var (wasWindingUp, hasStepped) = (false, false);
        lines.Add($"== {take} range {giant.AttackRange:0.00} arc {giant.AttackArc:0} scale {giant.Transform.Scale.Y:0.00}");
        while (giant != null)
        {
            var (giantTransform, isWindingUp, strikeIn) = (giant.Transform, giant.IsWindingUp, (float)(giant.StrikeAt - Clock.Now));
            var (elapsed, toHero) = ((float)(Clock.Now - startedAt), Ground.Flat(hero.Transform.Position - giantTransform.Position));
            var (angle, distance) = (Angles.Shortest(Ground.Yaw(giantTransform.Forward), Ground.Yaw(toHero)), toHero.Length());
            if (isWindingUp && !wasWindingUp)
            {
                slamCount++;
                Note($"WINDUP START kind={giant.Windup:D} strikeAt=+{strikeIn:0.00} angle={angle:0} dist={distance:0.00}");
                if (stepsEarly) Step("at windup start");
            }
            if (isWindingUp && !stepsEarly && strikeIn <= LateStepSeconds) Step("0.3s before the blow");
            if (wasWindingUp && !isWindingUp)
            {
                strikeUntil = Clock.Now + StrikeSeconds;
                var impact = giantTransform.Position + .6f * giant.AttackRange * giantTransform.Forward;
                var isHeroInArc = MathF.Abs(angle) <= giant.AttackArc / 2 && distance <= giant.AttackRange;
                Note($"WINDUP END angle={angle:0} dist={distance:0.00} impact=({impact.X:0.0},{impact.Z:0.0}) "
                    + $"heroInArc={isHeroInArc} blind={giant.IsBlind}");
            }
            var state = !giant.IsAttacking ? "approach" : isWindingUp ? "windup" : Clock.Now <= strikeUntil ? "strike" : "recovery";
            var isHeroHit = hero.Health.CurrentHealth < lastHealth - .01f;
            lastHealth = hero.Health.CurrentHealth;
            Note($"angle={angle:0} dist={distance:0.00} state={state} strikeIn={(isWindingUp ? strikeIn : -1):0.00} blind={giant.IsBlind}"
                + (isHeroHit ? " HERO HIT" : ""));
            if (slamCount >= 2 && state == "approach")
            {
                Note($"END after {slamCount} slams");
                yield break;
            }
            wasWindingUp = isWindingUp;
            yield return Wait.Frame;

            void Note(string text) => lines.Add($"{take} t={elapsed:0.00} {text}");

            void Step(string moment)
            {
                if (hasStepped) return;
                hasStepped = true;
                StageKit.Place(hero, giantTransform.Position + HeroDistance * giantTransform.Right, -giantTransform.Right);
                Note($"HERO STEPS to right {moment}");
            }
        }
    }
}
