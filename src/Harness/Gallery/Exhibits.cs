using System.Numerics;
using Content.Armies;
using Content.Strongholds.Camps;
using Content.Strongholds.Fire;
using Content.Strongholds.Marks;
using Content.Strongholds.Thicket;
using Content.Strongholds.Towers;
using Content.Strongholds.Village;

namespace Harness.Gallery;

/// <summary>All that can be looked at alone.</summary>
internal static partial class Exhibits
{
    public static readonly Exhibit[] All =
    [
        new("kinds", Kinds, new(1.1f, 1), 11.5f),
        new("battle", static meadow => Battle(meadow, 300), default, 30),
        new("towers", Towers, new(0, 2), 34),
        new("camps", Camps, new(0, 0), 22),
        new("village", Village, new(0, 4), 38),
        new("siege", Siege, new(0, 2), 30),
        new("fall", Fall, new(0, 4), 30),
        new("promotion", Promotion, new(0, 4), 30),
        new("abilities", Powers, new(0, 0), 30),
        new("plants", Plants, new(0, 3), 30),
        .. BattleExhibits,
        .. LobbyExhibits,
        .. RunExhibits,
    ];

    /// <summary>Shows all kinds of fighters, the village's in the colours of four sides.</summary>
    private static void Kinds(Meadow meadow)
    {
        meadow.Level(0, 0, 16);
        var army = new SceneObject("Army").Add<ArmyView>();
        Banner[] sides = [Banner.First, Banner.Second, Banner.Third, Banner.Fourth];
        for (var side = 0; side < sides.Length; side++)
            foreach (var kind in (ReadOnlySpan<FighterKind>)[FighterKind.Swordsman, FighterKind.Archer, FighterKind.Builder])
                AddFighter(kind, -7.6f + side * 2.1f + (int)kind * .45f, 2.6f - (int)kind * 2.1f, sides[side]);
        AddFighter(FighterKind.Thrall, 2.4f, -1.9f, Banner.Foes);
        AddFighter(FighterKind.Thrall, 4, -1.6f, Banner.Foes);
        AddFighter(FighterKind.Slinger, 2, .4f, Banner.Foes);
        AddFighter(FighterKind.Reaper, 4.3f, .9f, Banner.Foes);
        AddFighter(FighterKind.Warlord, 7.6f, .2f, Banner.Foes);

        void AddFighter(FighterKind kind, float x, float z, Banner banner)
        {
            SceneObject body = new(kind.ToString());
            body.Transform.Place(meadow.On(x, z), Rotations.About(Vector3.UnitY, 180));
            army.Enlist(kind, body.Transform, banner, kind == FighterKind.Warlord ? 1 : null);
        }
    }

    private static void Towers(Meadow meadow)
    {
        for (var level = 0; level < TowerLook.Levels; level++)
        {
            var tower = Raise<TowerLook>(meadow, (level % 3 - 1) * 17 + level / 3 * 3, level < 3 ? 11 : -9, 6.6f, 14);
            (tower.Level, tower.Banner) = (level, Banner.First);
        }
    }

    private static void Camps(Meadow meadow)
    {
        foreach (var fate in Enum.GetValues<CampFate>())
        {
            var camp = Raise<CampLook>(meadow, ((int)fate - 1) * 15, 0, 6, 0);
            (camp.Fate, camp.Banner) = (fate, fate == CampFate.Captured ? Banner.First : Banner.Foes);
        }
    }

    private static void Village(Meadow meadow) => Raise<VillageLook>(meadow, 0, 0, 15, 0).Banner = Banner.First;

    /// <summary>Shows three towers at 60, 40 and 20 per cent of their health.</summary>
    private static void Siege(Meadow meadow)
    {
        for (var i = 0; i < 3; i++)
        {
            var tower = Raise<TowerLook>(meadow, (i - 1) * 18, 0, 6.6f, 14);
            (tower.Level, tower.Banner, tower.Health) = (3 + i % 2, Banner.First, .6f - .2f * i);
        }
    }

    private static void Fall(Meadow meadow)
    {
        var tower = Raise<TowerLook>(meadow, 0, 0, 6.6f, 14);
        (tower.Level, tower.Banner) = (5, Banner.First);
        tower.Run(RunAfter(1, () => tower.Collapse(9.5f)));
    }

    private static void Promotion(Meadow meadow)
    {
        var tower = Raise<TowerLook>(meadow, 0, 0, 6.6f, 14);
        (tower.Level, tower.Banner) = (2, Banner.First);
        var mark = tower.Add<PromotionMark>();
        tower.Run(RunAfter(1, () =>
        {
            tower.Promote(3);
            mark.Show(3, tower.Model);
        }));
    }

    /// <summary>Shows a thicket, and shells that come down beside it.</summary>
    private static void Powers(Meadow meadow)
    {
        var strike = new SceneObject("Strike").Add<Light>();
        strike.Enabled = false;
        strike.Run(RunAfter(.2f, () => ThicketPatch.Grow(meadow.On(-11, 0), 8, meadow.HeightAt)));
        for (var i = 0; i < 5; i++)
        {
            // The golden angle, 2.4 radians, spreads the shells evenly.
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var place = meadow.On(12 + sin * 6, cos * 6);
            strike.Run(RunAfter(1 + i * .25f, () => ShellStrike.Burst(place)));
        }
    }

    private static IEnumerator<Wait> RunAfter(float seconds, Action happens)
    {
        yield return Wait.Seconds(seconds);
        happens();
    }

    private static T Raise<T>(Meadow meadow, float x, float z, float radius, float degrees)
        where T : Component, new()
    {
        SceneObject exhibit = new(typeof(T).Name);
        exhibit.Transform.Place(meadow.Level(x, z, radius), Rotations.About(Vector3.UnitY, degrees));
        return exhibit.Add<T>();
    }
}
