using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Sounds that report what another village does to ours.</summary>
public static class RivalSounds
{
    /// <summary>We lose a house: a door gives way under an axe, with a knock that is felt.</summary>
    public static Sound HouseFalls(Dice dice) => new Sound(1.1f)
        .Add(Ringing.Strike(dice, Material.Board, dice.Vary(128, .08f), 1400, .34f), 1)
        .Add(SiegeSounds.Boom(dice, lowest: 62, seconds: .4f), .6f)
        .Add(Rubble.Planks(dice), peak: .55f, startSeconds: .07f)
        .Add(Ringing.Strike(dice, Material.Wood, dice.Vary(330, .1f), 2600, .2f), .5f, .12f)
        .Near(dice, .16f);

    /// <summary>The other village loses a house, far across the valley.</summary>
    public static Sound RivalHouseFalls(Dice dice) => new Sound(1.1f)
        .Add(Ringing.Strike(dice, Material.Board, dice.Vary(196, .08f), 1800, .24f), .8f)
        .Add(WarSignals.Lute(dice, note: 294, fall: .7f, softness: .4f, seconds: .8f), .4f, .02f)
        .Add(Rubble.Planks(dice), .25f, .06f)
        .Valley(dice, .3f);
}
