using Content.Sounds.Synthesis;
using Engine.Numerics;

namespace Content.Sounds.Recipes;

/// <summary>Sounds of sabres, sticks and poles that cut through the air, hit bodies and meet each other.</summary>
public static class Blades
{
    /// <summary>Seconds in which a swish swells. It is only played when the blow lands, so a long swell would be heard after the blow.</summary>
    private const float Rise = 0.05f;

    public static Sound SwishMid(Dice dice) => Swish(dice, dice.Between(0.28f, 0.42f), dice.Vary(430, 0.25f), 0.14f);

    public static Sound SwishDeep(Dice dice) => Swish(dice, dice.Between(0.4f, 0.56f), dice.Vary(230, 0.25f), 0.2f);

    public static Sound Swing(Dice dice)
    {
        var length = dice.Between(0.36f, 0.42f);
        return Swish(dice, length, dice.Vary(820, 0.12f), 0.34f)
            .Add(Song(dice, length, dice.Vary(1350, 0.12f), Envelope.Swell(Rise, length, 1)), 0.16f);
    }

    public static Sound Whirlwind(Dice dice)
    {
        const float length = 0.78f;
        // The blade passes the ear twice in one turn of the body; the second pass is the faster one.
        var first = Envelope.Swell(0.17f, 0.42f, 1);
        var second = Envelope.Swell(0.22f, 0.48f, 1);
        var speed = new Envelope(time => MathF.Max(0.82f * first.At(time), time > 0.27f ? second.At(time - 0.27f) : 0) * 0.85f +
            0.15f * Envelope.Swell(0.4f, length, 0.5f).At(time));
        return Air.Cut(dice, length, speed, pitch: 560, edge: 0.3f).Add(Song(dice, length, 980, speed), 0.12f);
    }

    /// <summary>A blade hits a dressed body, and some of the metal is heard.</summary>
    public static Sound Hit(Dice dice) => new Sound(0.42f)
        .Add(Clang(dice, dice.Vary(1150, 0.15f), 0.36f).Shape(Envelope.Hit(0, 0.8f)), 0.7f)
        .Add(BodyImpacts.Thump(dice, dice.Vary(135, 0.16f), 0.3f), peak: 0.75f, startSeconds: 0.002f)
        .Add(Slice(dice, seconds: 0.14f, from: 3200, to: 700), 0.35f, 0.002f).Saturate(1.5f);

    /// <summary>An edge cuts through cloth and gristle into the body. Some takes go deep, others only tear.</summary>
    public static Sound SabreHit(Dice dice, Take take)
    {
        var depth = take.Of(0.5f, 0.95f, 0.1f);
        return new Sound(0.46f)
            .Add(Air.Puff(dice, dice.Vary(3000, 0.2f), sharpness: 0.6f, rise: 0.0006f, fall: 0.03f), 0.44f)
            .Add(Slice(dice, float.Lerp(0.32f, 0.2f, depth), float.Lerp(3900, 2200, depth), float.Lerp(1100, 480, depth)), 0.7f,
                0.002f)
            .Add(BodyImpacts.Gristle(dice, seconds: 0.05f, count: 12), 0.2f + 0.4f * depth, 0.003f)
            .Add(BodyImpacts.Thump(dice, dice.Vary(float.Lerp(170, 118, depth), 0.1f), 0.34f), 0.25f + 0.55f * depth, 0.004f)
            .Add(Wet(dice, seconds: 0.18f, bubbles: 34), 0.1f + 0.14f * depth, 0.03f)
            .Add(Clang(dice, dice.Vary(1500, 0.1f), 0.4f), 0.07f)
            .Saturate(1.3f);
    }

    /// <summary>A sabre cuts deeper than in <see cref="SabreHit"/>: bone gives way, and the blade is dragged out again.</summary>
    public static Sound SabreCrit(Dice dice) => new Sound(0.75f)
        .Add(Air.Puff(dice, dice.Vary(2700, 0.2f), 0.6f, 0.0006f, 0.04f), 0.42f)
        .Add(Slice(dice, dice.Vary(0.4f, 0.14f), dice.Vary(2400, 0.2f), dice.Vary(420, 0.2f)), 0.7f, 0.002f)
        .Add(BodyImpacts.Gristle(dice, 0.09f, 26), 0.6f, 0.004f)
        .Add(Ringing.Strike(dice, Material.Wood with { Quality = 9 }, dice.Vary(430, 0.2f), hardness: 3200, seconds: 0.12f), 0.4f,
            dice.Between(0.012f, 0.02f))
        .Add(BodyImpacts.Thump(dice, dice.Vary(92, 0.18f), 0.5f), 0.7f, 0.004f)
        .Add(Wet(dice, 0.36f, 90), 0.4f, 0.04f)
        .Add(Friction.Scrape(dice, 0.2f, Envelope.Line((0, 1400), (0.2f, 3600)), Envelope.Swell(0.13f, 0.2f, 1)), 0.1f,
            dice.Between(0.16f, 0.22f))
        .Add(Clang(dice, dice.Vary(1050, 0.12f), 0.7f), 0.15f)
        .Saturate(1.3f);

    /// <summary>Two blades meet at full force, slide along each other, and ring as they part.</summary>
    public static Sound Clash(Dice dice)
    {
        var length = dice.Between(1.05f, 1.25f);
        // The edges slide along each other before they part.
        var slide = Friction.Scrape(dice, 0.16f, Envelope.Slide(6500, 3800, 0.16f), Envelope.Hit(0.02f, 0.2f));
        return new Sound(length)
            .Add(Clang(dice, dice.Vary(720, 0.16f), length, 1.7f), 0.62f)
            .Add(Clang(dice, dice.Vary(960, 0.16f), length, 1.4f), 0.5f, dice.Between(0.001f, 0.004f))
            .Add(Air.Puff(dice, 5200, 0.5f, 0.0004f, 0.018f), 0.4f)
            .Add(Ringing.Strike(dice, Material.Iron, dice.Vary(1350, 0.15f), 9000, 0.24f), 0.45f)
            .Add(BodyImpacts.Thump(dice, dice.Vary(180, 0.2f), 0.26f), 0.12f)
            .Add(slide, 0.16f, 0.012f)
            .Add(Singing(dice, length), 0.26f, 0.006f)
            .Near(dice, 0.1f);
    }

    /// <summary>Returns what still rings after a clash: the free ends of both blades, which beat against each other.</summary>
    private static Sound Singing(Dice dice, float seconds)
    {
        var sound = new Sound(seconds);
        var free = Material.Blade with { ExtraPartials = 0, MaxRingSeconds = 1.7f };
        for (var blade = 0; blade < 2; blade++)
            Ringing.Shimmer(sound, start: 0, free.Piece(dice, dice.Vary(1450, 0.12f), 4200), ratio: 1.0035f, gain: 1);
        return sound.HighPass(1300).Shape(Envelope.Line((0, 0.2f), (0.03f, 1)));
    }

    public static Sound DrawKnife(Dice dice) => Unsheathe(dice, pull: 0.3f, lowest: 2100, ring: 0.42f);

    /// <summary>A blade leaves its sheath: the hiss rises as more steel swings free, and the free steel goes on ringing.</summary>
    public static Sound Unsheathe(Dice dice, float pull, float lowest, float ring)
    {
        var length = pull + 0.5f;
        var scrape = Friction.Scrape(dice, length, Envelope.Line((0, lowest * 0.9f), (pull, lowest * 2.6f)),
            Envelope.Swell(pull * 0.8f, pull * 1.12f, 0.8f));
        var free = scrape.Copy().Through(Material.Blade.Piece(dice, lowest, 9000)).HighPass(lowest * 1.8f, 0.5f)
            .Shape(Envelope.Line((0, 0), (pull, 1)));
        return new Sound(length)
            .Add(BodyImpacts.Tick(dice, lowest: 700, seconds: 0.03f), 0.3f)
            .Add(scrape, 0.7f, 0.01f)
            .Add(free, ring, 0.01f);
    }

    /// <summary>A sabre slides into its sheath, the hilt meets the scabbard's mouth, and the straps settle.</summary>
    public static Sound Sheathe(Dice dice)
    {
        const float slide = 0.4f;
        return new Sound(0.85f)
            .Add(Ringing.Strike(dice, Material.Blade, 1900, 7000, 0.3f), 0.1f)
            .Add(Friction.Scrape(dice, slide, Envelope.Line((0, 5200), (slide, 1700)),
                Envelope.Line((0, 0.25f), (0.1f, 0.5f), (slide * 0.92f, 1), (slide, 0))), 0.5f, 0.02f)
            .Add(Ringing.Strike(dice, Material.Iron, 820, 6000, 0.25f), 0.55f, slide + 0.01f)
            .Add(Ringing.Strike(dice, Material.Wood, 290, 2500, 0.2f), 0.8f, slide + 0.01f)
            .Add(BodyImpacts.Cloth(dice, 0.25f), 0.12f, slide + 0.08f)
            .Near(dice, 0.1f);
    }

    /// <summary>Steel is struck hard, and chatters two or three times before the blades part.</summary>
    /// <param name="ring">Seconds until the longest partial has died away: 0.9 in a clenched fist, 1.6 when it swings free.</param>
    public static Sound Clang(Dice dice, float lowest, float seconds, float ring = 0.95f)
    {
        var sound = new Sound(seconds);
        var partials = (Material.Blade with { MaxRingSeconds = ring }).Piece(dice, lowest, 7000);
        float time = 0, force = 1;
        for (var i = 0; i < 4; i++)
        {
            Ringing.Shimmer(sound, (int)(time * Sound.Rate), partials, 1.006f, force);
            time += dice.Between(0.004f, 0.013f);
            // Each further touch comes from the other side, so its force has the opposite sign.
            force *= dice.Between(-0.6f, -0.3f);
        }
        // The hands that hold the steel dampen its lowest partials.
        return sound.HighPass(1500, 0.5f);
    }

    /// <summary>Returns the light ring of steel that only the passing air sets swinging.</summary>
    private static Sound Song(Dice dice, float length, float lowest, Envelope speed) =>
        Air.White(dice, length).Shape(speed * speed).Through(Material.Blade.Piece(dice, lowest, 7000)).Shape(speed);

    private static Sound Swish(Dice dice, float length, float pitch, float edge)
    {
        var speed = Envelope.Swell(Rise, length, 1.3f);
        return Air.Cut(dice, length, speed, pitch, edge * dice.Between(0.4f, 2));
    }

    /// <summary>Returns the sound of something that tears under an edge.</summary>
    /// <param name="from">Middle of the noise in hertz at first; it ends at <paramref name="to"/>.</param>
    private static Sound Slice(Dice dice, float seconds, float from, float to)
    {
        var tear = Envelope.Unsteady(dice, 0.5f, 70, seconds);
        return Air.White(dice, seconds).Band(Envelope.Slide(from, to, seconds * 0.7f), 0.6f)
            .Shape(Envelope.Hit(0.004f, 2 * seconds) * tear);
    }

    /// <summary>Small bubbles close, each with a chirp upwards.</summary>
    public static Sound Wet(Dice dice, float seconds, int bubbles)
    {
        var sound = new Sound(seconds + 0.08f);
        for (var i = 0; i < bubbles; i++)
        {
            var bubble = new Sound(0.08f);
            Ringing.AddTo(bubble, start: 0, [new Partial(dice.Between(300, 2200), dice.Between(0.008f, 0.025f), 1)], gain: 1);
            var late = MathF.Pow(dice.Next(), 1.5f);
            sound.Add(bubble.ChangeSpeed(Envelope.Line((0, 0.8f), (0.03f, 1.35f))),
                (0.1f + dice.Next() * dice.Next()) * (1 - 0.85f * late), seconds * late);
        }
        return sound;
    }
}
