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

    /// <summary>Cells of open land in Shatoy, far from all fighters, and with no fence around which a swordsman would have to walk.</summary>
    private const string BlowCell = "1,7", ArrowCell = "3.5,7";

    /// <summary>
    /// Metres that the swordsman runs, enough for both fighters to have appeared long before he strikes, and metres that the arrow flies,
    /// enough for the sound of its bow to end before it strikes.
    /// </summary>
    private const float Approach = 8, Bowshot = 15;

    public static IEnumerator<Wait> Shoot(string folder, Action<string> tell)
    {
        var usualFrameSeconds = Clock.FixedFrameSeconds;
        Clock.FixedFrameSeconds = Frame;
        BattleStage.TryPlay(["bare"]);
        var (battleView, place) = (Find.First<Commander>()!.View, BattleStage.Place(BlowCell));
        var (destination, tower) = (Find.All<Tower>()[^1].Get<WarriorDestination>()!, Find.All<Tower>()[0]);

        Look(place, 7);
        BattleStage.Send(RaiderKind.Thrall, place, marches: false);
        BattleStage.Recruit(place - new Vector3(0, 0, Approach), destination, swordsmen: 1, archers: 0, builders: 0);
        yield return Wait.For(Film("blow", place + Vector3.UnitY, "swordSounds"));

        place = BattleStage.Place(ArrowCell);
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
