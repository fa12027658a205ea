using System.Numerics;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;

namespace Harness.Battlefield;

/// <summary>Films a blow, an arrow that strikes and a tower that falls, each frame above the sound that was heard with it.</summary>
internal static class SoundSyncFilms
{
    private const float Frame = 1 / 60f;

    /// <summary>
    /// A cell far from all fighters, and the metres that an arrow flies: enough for the sound of its bow to end before it strikes.
    /// </summary>
    private const string Spot = "7,7";
    private const float Bowshot = 15;

    public static IEnumerator<Wait> Shoot(string folder, Action<string> tell)
    {
        var usualFrameSeconds = Clock.FixedFrameSeconds;
        Clock.FixedFrameSeconds = Frame;
        BattleStage.TryPlay(["bare"]);
        var (battleView, place) = (Find.First<Commander>()!.View, BattleStage.Place(Spot));
        var (destination, tower) = (Find.All<Tower>()[^1].Get<WarriorDestination>()!, Find.All<Tower>()[0]);

        Look(place, 7);
        BattleStage.Send(RaiderKind.Thrall, place, marches: false);
        BattleStage.Recruit(place - new Vector3(0, 0, 3), destination, swordsmen: 1, archers: 0, builders: 0);
        yield return Wait.For(Film("blow", place + Vector3.UnitY, "swordSounds"));

        place += new Vector3(25, 0, 0);
        Look(place, 7);
        BattleStage.Send(RaiderKind.Thrall, place, marches: false);
        BattleStage.Recruit(place - new Vector3(0, 0, Bowshot), destination, swordsmen: 0, archers: 1, builders: 0);
        yield return Wait.For(Film("arrow", place + Vector3.UnitY, "arrow"));

        tower.Level.SetLevel(3);
        tower.Level.ApplyCurrentLevel();
        Look(tower.Transform.Position, 30);
        yield return Wait.Seconds(4);
        tower.TakeDamage(float.MaxValue / 4);
        yield return Wait.For(Film("fall", tower.Transform.Position + new Vector3(0, 5, 0), "towerExplosionSounds"));
        Clock.FixedFrameSeconds = usualFrameSeconds;

        void Look(Vector3 focus, float height)
        {
            battleView.FocusOn(focus);
            battleView.ZoomBy(battleView.ZoomLevel - height);
        }

        IEnumerator<Wait> Film(string name, Vector3 place, string sound)
        {
            using SoundSyncStrip strip = new(battleView.Camera, place, sound);
            yield return Wait.For(strip.Film(longest: 8));
            tell($"{name}: {strip.Save(Path.Combine(folder, name + ".png"))}");
        }
    }
}
