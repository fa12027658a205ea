namespace Harness.Roguelike;

internal static partial class BossFight
{
    /// <summary>Logs the fight frame by frame, and sums up how often the boss strikes nothing and how long he is blind.</summary>
    private static IEnumerator<Wait> Watch(RunDriver driver, UlmarGiant giant, string variant, float seconds)
    {
        var (hero, bossHealth) = (driver.Hero, giant.Get<HealthComponent>()!);
        hero.CommandSource = new BotCommandSource(hero, seekChests: false, BotProfile.Skilled);
        Tally tally = new() { HeroHealth = hero.Health!.CurrentHealth, BossHealth = bossHealth.CurrentHealth };
        List<string> lines = [];
        var start = Clock.Now;
        while (Clock.Now - start < seconds && giant != null)
        {
            lines.Add($"t={Clock.Now - start:0.00} {tally.DescribeFrame(giant, bossHealth, hero)}");
            yield return Wait.Frame;
        }
        var summary = $"bossfight {variant}: {Clock.Now - start:0.0}s {tally.Summarize((float)(Clock.Now - start))}";
        File.WriteAllLines(Path.Combine(driver.OutputDirectory, "bossfight.log"), [.. lines, summary]);
        driver.LogEvent(summary);
    }

    private sealed class Tally
    {
        private float distanceSum, nearSeconds, blindSeconds, currentBlindSeconds, longestBlind;
        private int frames, blindEpisodes, slams, missedSlams, missesInRow, mostMissesInRow, heroHits, bossHits;
        private bool wasBlind, wasWinding;

        public float HeroHealth { get; set; }

        public float BossHealth { get; set; }

        public string DescribeFrame(UlmarGiant giant, HealthComponent bossHealth, PlayerController hero)
        {
            var toHero = Ground.Flat(hero.Transform.Position - giant.Transform.Position);
            var (distance, isWindingUp) = (toHero.Length(), giant.IsWindingUp);
            var angle = Angles.Shortest(Ground.Yaw(giant.Transform.Forward), Ground.Yaw(toHero));
            frames++;
            distanceSum += distance;
            if (distance <= 4) nearSeconds += Clock.Delta;
            CountBlindness(giant.IsBlind);
            var events = CountSlams(giant, isWindingUp, MathF.Abs(angle) <= giant.AttackArc / 2 && distance <= giant.AttackRange);
            if (HasFallen(HeroHealth, hero.Health!.CurrentHealth))
            {
                heroHits++;
                events += " HERO HIT";
            }
            if (HasFallen(BossHealth, bossHealth.CurrentHealth))
            {
                bossHits++;
                events += " BOSS HIT";
            }
            (HeroHealth, BossHealth) = (hero.Health.CurrentHealth, bossHealth.CurrentHealth);
            wasWinding = isWindingUp;
            return $"angle={angle:0} dist={distance:0.00} "
                + $"state={(!giant.Busy ? "approach" : isWindingUp ? "windup" : "swing")} blind={giant.IsBlind}{events}";
        }

        public string Summarize(float elapsed) =>
            $"blind {blindSeconds * 100 / elapsed:0}% ({blindSeconds:0.0}s), longest blind {MathF.Max(longestBlind, currentBlindSeconds):0.0}s, "
            + $"episodes {blindEpisodes}, slams {slams}, empty {missedSlams}, max empty in a row {mostMissesInRow}, "
            + $"mean dist {distanceSum / Math.Max(frames, 1):0.0}m, "
            + $"within 4m {nearSeconds * 100 / elapsed:0}%, hero hit {heroHits}x, boss hit {bossHits}x";

        private static bool HasFallen(float previous, float current) => current < previous - .01f;

        private void CountBlindness(bool isBlind)
        {
            if (isBlind && !wasBlind) blindEpisodes++;
            if (isBlind)
            {
                blindSeconds += Clock.Delta;
                currentBlindSeconds += Clock.Delta;
            }
            else (longestBlind, currentBlindSeconds) = (MathF.Max(longestBlind, currentBlindSeconds), 0);
            wasBlind = isBlind;
        }

        private string CountSlams(UlmarGiant giant, bool isWindingUp, bool heroInReach)
        {
            if (isWindingUp && !wasWinding)
            {
                if (giant.Windup == Windup.Strike) slams++;
                return $" WINDUP START kind={giant.Windup:D}";
            }
            if (isWindingUp || !wasWinding || giant.Windup != Windup.Strike) return "";
            if (!heroInReach) missedSlams++;
            missesInRow = heroInReach ? 0 : missesInRow + 1;
            mostMissesInRow = Math.Max(mostMissesInRow, missesInRow);
            return $" WINDUP END heroInArc={heroInReach}";
        }
    }
}
