using Content.Sounds.Recipes;

namespace Content.Sounds;

/// <summary>Every sound of the tile puzzle, by the slot that plays it.</summary>
public static class PuzzleKit
{
    public static readonly Recipe[] Recipes =
    [
        new("moveTile", Role.Foley, takeCount: 1, Tiles.Slide),
        new("mergeTile", Role.Interface, 1, Tiles.Merge),
        new("clickButton", Role.Tap, 1, Interface.Click),
        new("gameWin", Role.Signal, 1, Tiles.Win),
        new("gameOver", Role.Signal, 1, Tiles.Lose),
        new("background", Role.Bed, 1, Tiles.Tune, loop: true),
    ];
}
