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
        var usual = Clock.FixedFrameSeconds;
        Clock.FixedFrameSeconds = Frame;
        BattleStage.TryPlay(["bare"]);
        var (view, at) = (Find.First<Commander>()!.View, BattleStage.Place(Spot));
        var (goal, tower) = (Find.All<Tower>()[^1].Get<WarriorDestination>()!, Find.All<Tower>()[0]);

        Look(at, 7);
        BattleStage.Send(RaiderKind.Thrall, at, marches: false);
        BattleStage.Recruit(at - new Vector3(0, 0, 3), goal, 1, 0, 0);
        yield return Wait.For(Film("blow", at + Vector3.UnitY, "swordSounds"));

        at += new Vector3(25, 0, 0);
        Look(at, 7);
        BattleStage.Send(RaiderKind.Thrall, at, marches: false);
        BattleStage.Recruit(at - new Vector3(0, 0, Bowshot), goal, 0, 1, 0);
        yield return Wait.For(Film("arrow", at + Vector3.UnitY, "arrow"));

        tower.Level.SetLevel(3);
        tower.Level.ApplyCurrentLevel();
        Look(tower.Transform.Position, 30);
        yield return Wait.Seconds(4);
        tower.TakeDamage(float.MaxValue / 4);
        yield return Wait.For(Film("fall", tower.Transform.Position + new Vector3(0, 5, 0), "towerExplosionSounds"));
        Clock.FixedFrameSeconds = usual;

        void Look(Vector3 where, float height)
        {
            view.FocusOn(where);
            view.ZoomBy(view.ZoomLevel - height);
        }

        IEnumerator<Wait> Film(string name, Vector3 place, string sound)
        {
            using SoundSyncStrip strip = new(view.Camera, place, sound);
            yield return Wait.For(strip.Film(longest: 8));
            tell($"{name}: {strip.Save(Path.Combine(folder, name + ".png"))}");
        }
    }
}
