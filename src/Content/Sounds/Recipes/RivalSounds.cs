using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Sounds that report what another village does to ours.</summary>
public static class RivalSounds
{
    /// <summary>Our watchman has seen the enemy: three short calls of our own horn, each higher, and a beaten iron bar below them.</summary>
    public static Sound Alarm(Dice dice, Take take)
    {
        var note = take.Of(247f, 233f);
        var sound = new Sound(2.6f);
        foreach (var (time, step, length) in (ReadOnlySpan<(float, float, float)>)[(0, 1, .42f), (.36f, 1.19f, .42f), (.72f, 1.5f, 1.3f)])
            sound.Add(Calls.Horn(dice, length + .2f, note * step, Calls.Bright, length, (0, 1), (length, 1)), .8f, time);
        for (var time = .05f; time < 1.9f; time += .18f)
            sound.Add(Ringing.Strike(dice, Material.Iron, dice.Vary(1180, .01f), hardness: 7000, seconds: .3f), .34f, time);
        return sound.Saturate(1.3f).Valley(dice, .2f);
    }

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

    /// <summary>The other village has gained something: its dark horn plays two sinking notes from behind the ridge.</summary>
    public static Sound RivalGains(Dice dice) => new Sound(2.2f)
        .Add(Calls.Horn(dice, length: 1.7f, note: 147, Calls.Dark, end: 1.5f, (0, 1.19f), (.42f, 1.19f), (.5f, 1), (1.5f, 1)), .8f)
        .Add(WarSignals.Drum(dice, lowest: 62, hardness: 420, seconds: .7f), .5f, .46f)
        .Valley(dice, .34f);
}
