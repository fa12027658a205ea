namespace Harness.Roguelike;

internal static partial class BossFight
{
    /// <summary>Logs the fight frame by frame, and sums up how often the boss strikes nothing and how long he is blind.</summary>
    private static IEnumerator<Wait> Watch(RunDriver driver, UlmarGiant giant, string variant, float seconds)
    {
        var (hero, boss) = (driver.Hero, giant.Get<HealthComponent>()!);
        hero.CommandSource = new BotCommandSource(hero, seekChests: false, BotProfile.Skilled);
        Tally tally = new() { HeroHealth = hero.Health!.CurrentHealth, BossHealth = boss.CurrentHealth };
        List<string> lines = [];
        var start = Clock.Now;
        while (Clock.Now - start < seconds && giant != null)
        {
            lines.Add($"t={Clock.Now - start:0.00} {tally.Take(giant, boss, hero)}");
            yield return Wait.Frame;
        }
        var summary = $"bossfight {variant}: {Clock.Now - start:0.0}s {tally.Summarize((float)(Clock.Now - start))}";
        File.WriteAllLines(Path.Combine(driver.OutputDirectory, "bossfight.log"), [.. lines, summary]);
        driver.LogEvent(summary);
    }

    private sealed class Tally
    {
        private float distances, near, blind, blindNow, longestBlind;
        private int frames, episodes, slams, empty, emptyRow, longestRow, heroHits, bossHits;
        private bool wasBlind, wasWinding;

        public float HeroHealth { get; set; }

        public float BossHealth { get; set; }

        public string Take(UlmarGiant giant, HealthComponent boss, PlayerController hero)
        {
            var way = Ground.Flat(hero.Transform.Position - giant.Transform.Position);
            var (distance, winding) = (way.Length(), giant.IsWindingUp);
            var angle = Angles.Shortest(Ground.Yaw(giant.Transform.Forward), Ground.Yaw(way));
            frames++;
            distances += distance;
            if (distance <= 4) near += Clock.Delta;
            CountBlindness(giant.IsBlind);
            var told = CountSlams(giant, winding, MathF.Abs(angle) <= giant.AttackArc / 2 && distance <= giant.AttackRange);
            if (Fell(HeroHealth, HeroHealth = hero.Health!.CurrentHealth, ref heroHits)) told += " HERO HIT";
            if (Fell(BossHealth, BossHealth = boss.CurrentHealth, ref bossHits)) told += " BOSS HIT";
            wasWinding = winding;
            return $"angle={angle:0} dist={distance:0.00} "
                + $"state={(!giant.Busy ? "approach" : winding ? "windup" : "swing")} blind={giant.IsBlind}{told}";
        }

        public string Summarize(float elapsed) =>
            $"blind {blind * 100 / elapsed:0}% ({blind:0.0}s), longest blind {MathF.Max(longestBlind, blindNow):0.0}s, episodes {episodes}, "
            + $"slams {slams}, empty {empty}, max empty in a row {longestRow}, mean dist {distances / Math.Max(frames, 1):0.0}m, "
            + $"within 4m {near * 100 / elapsed:0}%, hero hit {heroHits}x, boss hit {bossHits}x";

        private static bool Fell(float before, float now, ref int hits)
        {
            if (now >= before - .01f) return false;
            hits++;
            return true;
        }

        private void CountBlindness(bool isBlind)
        {
            if (isBlind && !wasBlind) episodes++;
            if (isBlind)
            {
                blind += Clock.Delta;
                blindNow += Clock.Delta;
            }
            else (longestBlind, blindNow) = (MathF.Max(longestBlind, blindNow), 0);
            wasBlind = isBlind;
        }

        private string CountSlams(UlmarGiant giant, bool winding, bool heroInReach)
        {
            if (winding && !wasWinding)
            {
                if (giant.Windup == Windup.Strike) slams++;
                return $" WINDUP START kind={giant.Windup}";
            }
            if (winding || !wasWinding || giant.Windup != Windup.Strike) return "";
            if (!heroInReach) empty++;
            emptyRow = heroInReach ? 0 : emptyRow + 1;
            longestRow = Math.Max(longestRow, emptyRow);
            return $" WINDUP END heroInArc={heroInReach}";
        }
    }
}
