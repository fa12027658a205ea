using Content.Armies;
using Engine.Navigation;

namespace Harness.Gallery;

internal static partial class Exhibits
{
    private const int Abreast = 22;

    /// <summary>Shows two armies that meet, the village's swordsmen before its archers.</summary>
    private static void Battle(Meadow meadow, int count)
    {
        Dice dice = new(count);
        var army = new SceneObject("Army").Add<ArmyView>();
        army.Ground = meadow.HeightAt;
        var crowd = new SceneObject("Crowd").Add<Crowd>();
        crowd.Settle(new(new(-60), new(120), meadow.HeightAt));
        for (var i = 0; i < count; i++)
        {
            var (side, column, row) = (i % 2, i / 2 % Abreast, i / 2 / Abreast);
            var kind = side == 0 ? Villager(row, dice.Next()) : column == 13 && row == 1 ? FighterKind.Warlord : Foe(row, dice.Next());
            var distance = 5 + row * 2.2f + dice.Around(.9f) + 5 * Noise.Soft(column * .22f, side * 9 + 3);
            Brawler.Join(army, crowd, kind, side, meadow.On((column - Abreast / 2f) * 1.9f + dice.Around(.7f), side == 0 ? -distance : distance));
        }
    }

    private static FighterKind Villager(int row, float chance) =>
        row < 3 ? FighterKind.Swordsman : chance < .85f ? FighterKind.Archer : FighterKind.Builder;

    private static FighterKind Foe(int row, float chance) =>
        chance < .05f ? FighterKind.Reaper : chance < (row > 3 ? .7f : .12f) ? FighterKind.Slinger : FighterKind.Thrall;
}
