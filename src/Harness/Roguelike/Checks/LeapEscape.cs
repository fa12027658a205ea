using System.Numerics;

namespace Harness.Roguelike;

/// <summary>Surrounds the hero with thralls, and tests whether a roll and a mountain leap get him out.</summary>
internal static class LeapEscape
{
    private const int Thralls = 10;
    private const float RingRadius = 1.3f, MinLeapDistance = 2.3f;

    private static readonly Vector3 Centre = new(0, 0, -4);

    public static IEnumerator<Wait> Play(RunDriver driver)
    {
        var (hero, commands) = (driver.Hero, StageKit.Prepare(driver));
        yield return Wait.Seconds(.5f);
        RewardChoice.From(BoonCatalog.ById("mountain_leap")!).Grant(hero);
        var slot = Array.FindLastIndex([0, 1, 2, 3], place => hero.Abilities!.Get(place) is MountainLeapAbility);
        for (var i = 0; i < Thralls; i++)
        {
            var outward = Vector3.Transform(Vector3.UnitX, Rotations.About(Vector3.UnitY, i * 360f / Thralls));
            var thrall = FighterTemplates.Thrall.Spawn(Centre + RingRadius * outward, Rotations.Look(-outward));
            thrall.Get<ThrallWarrior>()!.Configure(maxHealth: 400, damage: 0, speed: 3.6f);
            StageKit.SetBrain(thrall, on: false);
        }
        yield return Wait.For(BackToCentre());
        driver.LogEvent($"leapescape: ring of {Thralls} at r={RingRadius}, hero radius {hero.Get<CharacterBody>()!.Radius:F2}, leap slot {slot}");
        commands.Move = Vector2.UnitX;
        commands.Pending.Dodge = true;
        yield return Wait.Seconds(.7f);
        commands.Move = default;
        Tell("dodge", RingRadius);
        yield return Wait.For(BackToCentre());
        driver.Pictures.Shoot("leap before");
        if (slot >= 0) commands.Pending.PressAbility(slot);
        yield return Wait.Seconds(.25f);
        driver.Pictures.Shoot("leap midair");
        yield return Wait.Seconds(.9f);
        driver.Pictures.Shoot("leap after");
        Tell("leap", MinLeapDistance);
        yield return Wait.For(Swing("air"));
        yield return Wait.For(BackToCentre());
        yield return Wait.For(Swing("ring"));
        driver.Report.EndReason = "leapescape done";

        IEnumerator<Wait> BackToCentre()
        {
            StageKit.Place(hero, Centre, Vector3.UnitX);
            yield return Wait.Seconds(.3f);
        }

        void Tell(string means, float minDistance)
        {
            var position = hero.Transform.Position;
            var distance = Ground.Distance(position, Centre);
            driver.LogEvent(
                $"leapescape: {means} from {Centre.Format()} to {position.Format()}, {distance:F2} m from centre -> "
                + $"{(distance >= minDistance ? "ESCAPED" : "BOXED IN")}");
        }

        IEnumerator<Wait> Swing(string situation)
        {
            driver.LogEvent($"leapescape: light then heavy at {situation}");
            commands.Pending.LightAttack = true;
            yield return Wait.Seconds(1.2f);
            commands.Pending.HeavyAttack = true;
            yield return Wait.Seconds(2);
        }
    }
}
