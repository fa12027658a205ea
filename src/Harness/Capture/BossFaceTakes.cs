using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>
/// Films whether giants turn after a hero who steps aside, at the start of their windup or shortly before the blow. bossface.log
/// describes every frame.
/// </summary>
internal sealed class BossFaceTakes(RunDriver driver, StripFilm film)
{
    private const float Apart = 2.6f, LateBy = .3f, StrikeSeconds = .12f;

    private readonly PlayerController hero = driver.Hero;
    private readonly List<string> lines = [];

    public IEnumerator<Wait> FilmAll()
    {
        foreach (var who in new[] { "warlord", "oneeyed", "giant" })
            foreach (var step in new[] { "early-step", "late-step" })
            {
                var giant = StageKit.SpawnFoe(driver, FighterTemplates.Giant, Apart).Get<UlmarGiant>()!;
                if (who != "giant") giant.ApplyAffix(UlmarAffix.Warlord);
                if (who == "oneeyed") giant.MakeOneEyed();
                yield return Wait.For(film.Shoot(
                    "giant", $"bossface-{who}-{step}", giant.Owner, 5.5f, Watch(giant, $"{who}/{step}", step == "early-step"),
                    who == "giant" ? 6 : 7.2f));
                if (giant != null) giant.Owner.DestroyNow();
                yield return Wait.Seconds(.3f);
            }
        var file = Path.Combine(film.Root, "bossface.log");
        File.WriteAllLines(file, lines);
        driver.LogEvent($"bossface: {lines.Count} lines -> {file}");
    }

    private IEnumerator<Wait> Watch(UlmarGiant giant, string take, bool early)
    {
        var (began, health, strikeUntil, slams) = (Clock.Now, hero.Health!.CurrentHealth, -1.0, 0);
        var (wound, stepped) = (false, false);
        lines.Add($"== {take} range {giant.AttackRange:0.00} arc {giant.AttackArc:0} scale {giant.Transform.Scale.Y:0.00}");
        while (giant != null)
        {
            var (body, winding, strikeIn) = (giant.Transform, giant.IsWindingUp, (float)(giant.StrikeAt - Clock.Now));
            var (t, way) = ((float)(Clock.Now - began), Ground.Flat(hero.Transform.Position - body.Position));
            var (angle, distance) = (Angles.Shortest(Ground.Yaw(body.Forward), Ground.Yaw(way)), way.Length());
            if (winding && !wound)
            {
                slams++;
                Note($"WINDUP START kind={giant.Windup} strikeAt=+{strikeIn:0.00} angle={angle:0} dist={distance:0.00}");
                if (early) Step("at windup start");
            }
            if (winding && !early && strikeIn <= LateBy) Step("0.3s before the blow");
            if (wound && !winding)
            {
                strikeUntil = Clock.Now + StrikeSeconds;
                var impact = body.Position + .6f * giant.AttackRange * body.Forward;
                var reached = MathF.Abs(angle) <= giant.AttackArc / 2 && distance <= giant.AttackRange;
                var blow = $"WINDUP END angle={angle:0} dist={distance:0.00} impact=({impact.X:0.0},{impact.Z:0.0}) "
                    + $"heroInArc={reached} blind={giant.IsBlind}";
                Note(blow);
                driver.LogEvent($"bossface {take} t={t:0.00} {blow}");
            }
            var state = !giant.IsAttacking ? "approach" : winding ? "windup" : Clock.Now <= strikeUntil ? "strike" : "recovery";
            var hit = hero.Health.CurrentHealth < health - .01f;
            health = hero.Health.CurrentHealth;
            Note($"angle={angle:0} dist={distance:0.00} state={state} strikeIn={(winding ? strikeIn : -1):0.00} blind={giant.IsBlind}"
                + (hit ? " HERO HIT" : ""));
            if (slams >= 2 && state == "approach")
            {
                Note($"END after {slams} slams");
                yield break;
            }
            wound = winding;
            yield return Wait.Frame;

            void Note(string what) => lines.Add($"{take} t={t:0.00} {what}");

            void Step(string when)
            {
                if (stepped) return;
                stepped = true;
                StageKit.Place(hero, body.Position + Apart * body.Right, -body.Right);
                Note($"HERO STEPS to right {when}");
            }
        }
    }
}
