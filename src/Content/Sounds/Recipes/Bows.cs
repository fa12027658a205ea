using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Sounds of a recurve bow of horn and sinew, and of its arrows.</summary>
public static class Bows
{
    public static Sound Draw(Dice dice)
    {
        var length = dice.Between(0.66f, 0.76f);
        return BodyImpacts.Strain(dice, length, dice.Vary(760, 0.2f)).Add(BodyImpacts.Cloth(dice, length * 0.7f), 0.12f);
    }

    /// <summary>The bow's limbs stop with a jerk that is felt more than heard, the string snaps, and the feathers hiss away.</summary>
    public static Sound Loose(Dice dice) => new Sound(0.42f)
        .Add(BodyImpacts.Thump(dice, dice.Vary(88, 0.16f), 0.3f), 0.9f)
        .Add(Strings.Pluck(dice, dice.Vary(128, 0.14f), fall: 0.3f, softness: 0.7f, seconds: 0.36f), 0.5f)
        .Add(Ringing.Strike(dice, Material.Wood, dice.Vary(340, 0.18f), hardness: 2600, seconds: 0.16f), 0.14f)
        .Add(Air.Puff(dice, dice.Vary(5200, 0.2f), sharpness: 0.4f, rise: 0.0006f, fall: 0.036f), 0.75f)
        .Add(Feathers(dice, 0.34f), peak: 0.36f, startSeconds: 0.01f);

    /// <summary>Returns the hiss of an arrow that flies away, which sinks as it goes.</summary>
    internal static Sound Feathers(Dice dice, float seconds)
    {
        var pitch = dice.Between(2600, 4400);
        return Air.White(dice, seconds).Band(Envelope.Slide(pitch, pitch * 0.5f, seconds), 0.9f)
            .Shape(Envelope.Hit(0.014f, seconds * 1.1f) * Envelope.Unsteady(dice, 0.4f, 45, seconds));
    }

    /// <summary>The arrow's head bites, and its shaft goes on quivering.</summary>
    public static Sound Strike(Dice dice)
    {
        var quiver = Ringing.Strike(dice, Material.Wood with { Quality = 26 }, dice.Vary(190, 0.16f), 900, 0.36f)
            .Shape(new(time => 0.6f + 0.4f * MathF.Sin(MathF.Tau * 29 * time)));
        return new Sound(0.42f)
            .Add(Ringing.Strike(dice, Material.Wood, dice.Vary(520, 0.16f), 5000, 0.14f), 0.7f)
            .Add(Air.White(dice, 0.2f).Band(Envelope.Slide(2600, 420, 0.05f), 0.6f).Shape(Envelope.Hit(0.0005f, 0.1f)), 0.34f)
            .Add(BodyImpacts.Thump(dice, dice.Vary(165, 0.16f), 0.24f), 0.6f)
            .Add(quiver, 0.3f, 0.008f).Saturate(1.5f);
    }

    /// <summary>A dozen arrows pass overhead, each falling in pitch as it goes.</summary>
    public static Sound Volley(Dice dice)
    {
        var sound = new Sound(1.5f);
        for (var i = 0; i < 11; i++)
        {
            var length = dice.Between(0.4f, 0.75f);
            var pitch = dice.Between(1150, 2900);
            var fall = Envelope.Line((0, pitch * 1.12f), (length * 0.45f, pitch), (length * 0.6f, pitch * 0.8f),
                (length, pitch * 0.66f));
            var flutter = Envelope.Unsteady(dice, 0.5f, 30, length);
            sound.Add(Air.White(dice, length).Band(fall, 28)
                .Shape(Envelope.Swell(length * 0.5f, length, 2) * flutter), dice.Between(0.3f, 0.9f),
                    0.08f * i + 0.08f * dice.Next());
        }
        return sound.Add(Air.White(dice, 1.5f).Band(Envelope.Line((0, 3400), (1.5f, 1500)), 0.5f)
            .Shape(Envelope.Swell(0.7f, 1.5f, 1.2f)), 0.14f);
    }
}
