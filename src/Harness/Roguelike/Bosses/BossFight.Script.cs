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
        private readonly HashSet<UlmarRock> seen = [];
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
                var t = (float)(Clock.Now - start);
                if (Begins())
                    lines.Add(
                        $"throw t={t:0.00} WINDUP START kind={giant.Windup} strikeIn={giant.StrikeAt - Clock.Now:0.00} "
                        + $"dist={Vector3.Distance(driver.Hero.Transform.Position, Boss.Position):0.0}");
                Look("throw", t);
                yield return Wait.Frame;
            }
            lines.Add($"throw phase: {seen.Count} boulder(s) left the hand");
        }

        public IEnumerator<Wait> Twists()
        {
            commands.Guard = true;
            health.ResetToFull();
            lastHealth = health.CurrentHealth;
            var (twisting, shot) = (false, false);
            for (var start = Clock.Now; Clock.Now - start < 16 && (twists < 2 || twisting);)
            {
                var (t, strikeIn) = ((float)(Clock.Now - start), (float)(giant.StrikeAt - Clock.Now));
                var twist = giant.IsWindingUp && giant.Windup == Windup.Twist;
                if (twist && !twisting)
                {
                    twists++;
                    var way = Ground.Flat(driver.Hero.Transform.Position - Boss.Position);
                    lines.Add(
                        $"twist t={t:0.00} TWIST WINDUP START strikeIn={strikeIn:0.00} heroAngle={Angles.Between(Boss.Forward, way):0} "
                        + $"dist={way.Length():0.0} blind={giant.IsBlind}");
                }
                if (twist && !shot && strikeIn < .5f)
                {
                    shot = true;
                    driver.Pictures.Shoot("boss_twist");
                }
                if (!giant.IsWindingUp) PlaceHero(-2.8f);
                var before = lastHealth;
                Look("twist", t);
                if (twisting && !twist) worstTwist = MathF.Max(worstTwist, before - lastHealth);
                twisting = twist;
                yield return Wait.Frame;
            }
            lines.Add($"twist phase: {twists} twist(s)");
        }

        public IEnumerator<Wait> Rages()
        {
            commands.Guard = false;
            giant.Get<HealthComponent>()!.SetCurrentAndMaxHealth(.49f * Undying, Undying);
            var (raging, calm, wasRaging, shot) = (0f, 0f, false, false);
            for (var start = Clock.Now; Clock.Now - start < 100;)
            {
                var t = (float)(Clock.Now - start);
                if (!giant.IsWindingUp) PlaceHero(2.6f);
                health.ResetToFull();
                if (giant.IsRaging != wasRaging) lines.Add($"rage t={t:0.0} {(giant.IsRaging ? "STARTS" : "ENDS")}");
                wasRaging = giant.IsRaging;
                if (Begins())
                {
                    if (wasRaging) ragingWindups++;
                    else calmWindups++;
                    if (wasRaging && t > 1.5f && !shot)
                    {
                        shot = true;
                        driver.Pictures.Shoot("boss_rage");
                    }
                }
                if (wasRaging) raging += Clock.Delta;
                else calm += Clock.Delta;
                yield return Wait.Frame;
            }
            lines.Add(
                $"rage phase: raging {raging:0.0}s, {ragingWindups} windups ({raging / Math.Max(ragingWindups, 1):0.00}s apart); "
                + $"calm {calm:0.0}s, {calmWindups} windups ({calm / Math.Max(calmWindups, 1):0.00}s apart)");
        }

        public IEnumerator<Wait> GoldenChest()
        {
            var hero = driver.Hero;
            var at = hero.Transform.Position;
            StageKit.Place(hero, at, Vector3.UnitZ);
            var chest = driver.Controller!.Waves!.ChestTemplate!.Spawn(at + Vector3.UnitZ * 5, Quaternion.Identity).Get<RewardChest>()!;
            chest.SettleOnGround(at);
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
                $"bossscript: {seen.Count} boulders thrown, {ragingWindups} raging / {calmWindups} calm windups, {twists} twists, "
                + $"worst twist hit {worstTwist:0.0} on a {health.MaxHealth:0} hp hero";
            File.WriteAllLines(Path.Combine(driver.OutputDirectory, "bossscript.log"), [.. lines, summary]);
            driver.LogEvent(summary);
        }

        /// <summary>Places the hero this many metres in front of the boss, or behind him for less than 0.</summary>
        private void PlaceHero(float ahead) =>
            StageKit.Place(driver.Hero, Boss.Position + Boss.Forward * ahead, ahead > 0 ? -Boss.Forward : Boss.Forward);

        private bool Begins()
        {
            var begins = giant.IsWindingUp && !wasWinding;
            wasWinding = giant.IsWindingUp;
            return begins;
        }

        private void Look(string phase, float t)
        {
            foreach (var rock in UlmarRock.Active)
            {
                if (!seen.Add(rock)) continue;
                var at = rock.Transform.Position;
                lines.Add(
                    $"{phase} t={t:0.00} ROCK SPAWNED at ({at.X:0.0},{at.Y:0.0},{at.Z:0.0}), "
                    + $"{Vector3.Distance(at, driver.Hero.Transform.Position):0.0} m from the hero");
            }
            if (health.CurrentHealth < lastHealth - .01f)
                lines.Add(
                    $"{phase} t={t:0.00} HERO HIT {lastHealth - health.CurrentHealth:0.0} "
                    + $"(hp {health.CurrentHealth:0}/{health.MaxHealth:0}) kind={giant.Windup}");
            lastHealth = health.CurrentHealth;
        }
    }
}
