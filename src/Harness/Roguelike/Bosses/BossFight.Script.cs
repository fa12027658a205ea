using System.Numerics;

namespace Harness.Roguelike;

internal static partial class BossFight
{
    /// <summary>Places the hero so that the boss must throw, turn on his heel and rage, and then opens a golden chest.</summary>
    private static IEnumerator<Wait> Provoke(RunDriver driver, UlmarGiant giant)
    {
        Provocation stage = new(driver, giant);
        yield return Wait.For(stage.Throws());
        yield return Wait.For(stage.Twists());
        yield return Wait.For(stage.Rages());
        giant.Owner.Destroy();
        yield return Wait.Seconds(.3f);
        yield return Wait.For(stage.GoldenChest());
        stage.Finish();
    }

    private sealed class Provocation
    {
        private readonly RunDriver driver;
        private readonly UlmarGiant giant;
        private readonly HealthComponent health;
        private readonly ScriptedCommands commands = new();
        private readonly HashSet<UlmarRock> seenRocks = [];
        private readonly List<string> lines = [];
        private float lastHealth, worstTwist;
        private int twists, ragingWindups, calmWindups;
        private bool wasWinding;

        public Provocation(RunDriver driver, UlmarGiant giant)
        {
            (this.driver, this.giant, health) = (driver, giant, driver.Hero.Health!);
            driver.Hero.CommandSource = commands;
            lastHealth = health.CurrentHealth;
        }

        private Transform Boss => giant.Transform;

        public IEnumerator<Wait> Throws()
        {
            PlaceHero(11);
            for (var start = Clock.Now; Clock.Now - start < 9;)
            {
                var elapsed = (float)(Clock.Now - start);
                if (BeginsWindup())
                    lines.Add(
                        $"throw t={elapsed:0.00} WINDUP START kind={giant.Windup:D} strikeIn={giant.StrikeAt - Clock.Now:0.00} "
                        + $"dist={Vector3.Distance(driver.Hero.Transform.Position, Boss.Position):0.0}");
                LogChanges("throw", elapsed);
                yield return Wait.Frame;
            }
            lines.Add($"throw phase: {seenRocks.Count} boulder(s) left the hand");
        }

        public IEnumerator<Wait> Twists()
        {
            commands.Guard = true;
            health.ResetToFull();
            lastHealth = health.CurrentHealth;
            var (wasTwisting, isPhotographed) = (false, false);
            for (var start = Clock.Now; Clock.Now - start < 16 && twists < 2;)
            {
                var (elapsed, strikeIn) = ((float)(Clock.Now - start), (float)(giant.StrikeAt - Clock.Now));
                var isTwisting = giant.IsWindingUp && giant.Windup == Windup.Twist;
                if (isTwisting && !wasTwisting)
                {
                    twists++;
                    var toHero = Ground.Flat(driver.Hero.Transform.Position - Boss.Position);
                    lines.Add(
                        $"twist t={elapsed:0.00} TWIST WINDUP START strikeIn={strikeIn:0.00} heroAngle={Angles.Between(Boss.Forward, toHero):0} "
                        + $"dist={toHero.Length():0.0} blind={giant.IsBlind}");
                }
                if (isTwisting && !isPhotographed && strikeIn < .5f)
                {
                    isPhotographed = true;
                    driver.Pictures.Shoot("boss_twist");
                }
                if (!giant.IsWindingUp) PlaceHero(-2.8f);
                var healthBefore = lastHealth;
                LogChanges("twist", elapsed);
                if (wasTwisting && !isTwisting) worstTwist = MathF.Max(worstTwist, healthBefore - lastHealth);
                wasTwisting = isTwisting;
                yield return Wait.Frame;
            }
            lines.Add($"twist phase: {twists} twist(s)");
        }

        public IEnumerator<Wait> Rages()
        {
            giant.Get<HealthComponent>()!.SetCurrentAndMaxHealth(.49f * Undying, Undying);
            var (ragingSeconds, calmSeconds, wasRaging, isPhotographed) = (0f, 0f, false, false);
            for (var start = Clock.Now; Clock.Now - start < 100;)
            {
                var elapsed = (float)(Clock.Now - start);
                if (!giant.IsWindingUp) PlaceHero(2.6f);
                health.ResetToFull();
                if (giant.IsRaging != wasRaging) lines.Add($"rage t={elapsed:0.0} {(giant.IsRaging ? "STARTS" : "ENDS")}");
                wasRaging = giant.IsRaging;
                if (BeginsWindup())
                {
                    if (wasRaging) ragingWindups++;
                    else calmWindups++;
                    if (wasRaging && elapsed > 1.5f && !isPhotographed)
                    {
                        isPhotographed = true;
                        driver.Pictures.Shoot("boss_rage");
                    }
                }
                if (wasRaging) ragingSeconds += Clock.Delta;
                else calmSeconds += Clock.Delta;
                yield return Wait.Frame;
            }
            lines.Add(
                $"rage phase: raging {ragingSeconds:0.0}s, {ragingWindups} windups ({ragingSeconds / Math.Max(ragingWindups, 1):0.00}s apart); "
                + $"calm {calmSeconds:0.0}s, {calmWindups} windups ({calmSeconds / Math.Max(calmWindups, 1):0.00}s apart)");
        }

        public IEnumerator<Wait> GoldenChest()
        {
            var hero = driver.Hero;
            var heroPosition = hero.Transform.Position;
            StageKit.Place(hero, heroPosition, Vector3.UnitZ);
            var chest = driver.Controller!.Waves!.ChestTemplate!.Spawn(heroPosition + Vector3.UnitZ * 5, Quaternion.Identity).Get<RewardChest>()!;
            chest.SettleOnGround(heroPosition);
            chest.SetKind(HoardKind.Golden);
            chest.Unseal();
            yield return Wait.Seconds(1.5f);
            driver.Pictures.Shoot("golden_chest_model");
            var choices = RewardPool.GenerateChoices(hero, 3, golden: true, rareFloor: false);
            lines.Add($"golden offer: {string.Join(" | ", choices.Select(static choice => $"{choice.Rarity} {choice.Label}"))}");
            RewardChest.OfferNetworkChoices(choices, static _ => { });
            yield return Wait.RealSeconds(.8f);
            driver.Pictures.Shoot("golden_chest");
            yield return Wait.Frame;
            RewardChest.ResolveNetworkChoices();
        }

        public void Finish()
        {
            var summary =
                $"bossscript: {seenRocks.Count} boulders thrown, {ragingWindups} raging / {calmWindups} calm windups, {twists} twists, "
                + $"worst twist hit {worstTwist:0.0} on a {health.MaxHealth:0} hp hero";
            File.WriteAllLines(Path.Combine(driver.OutputDirectory, "bossscript.log"), [.. lines, summary]);
            driver.LogEvent(summary);
        }

        /// <summary>Places the hero this many metres in front of the boss, or behind him for less than 0.</summary>
        private void PlaceHero(float distance) =>
            StageKit.Place(driver.Hero, Boss.Position + Boss.Forward * distance, distance > 0 ? -Boss.Forward : Boss.Forward);

        private bool BeginsWindup()
        {
            var begins = giant.IsWindingUp && !wasWinding;
            wasWinding = giant.IsWindingUp;
            return begins;
        }

        private void LogChanges(string phase, float elapsed)
        {
            foreach (var rock in UlmarRock.Active)
            {
                if (!seenRocks.Add(rock)) continue;
                var place = rock.Transform.Position;
                lines.Add(
                    $"{phase} t={elapsed:0.00} ROCK SPAWNED at ({place.X:0.0},{place.Y:0.0},{place.Z:0.0}), "
                    + $"{Vector3.Distance(place, driver.Hero.Transform.Position):0.0} m from the hero");
            }
            if (health.CurrentHealth < lastHealth - .01f)
                lines.Add(
                    $"{phase} t={elapsed:0.00} HERO HIT {lastHealth - health.CurrentHealth:0.0} "
                    + $"(hp {health.CurrentHealth:0}/{health.MaxHealth:0}) kind={giant.Windup:D}");
            lastHealth = health.CurrentHealth;
        }
    }
}
