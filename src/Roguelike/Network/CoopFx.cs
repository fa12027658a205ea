namespace Roguelike.Network;

/// <summary>
/// Relays single events from the host to the guests: each effect as a kind and a few numbers, and banners as text. One table tells all
/// machines what the numbers mean. Plain sounds, warnings and calls need no row: <see cref="JuiceKit"/> has "Everywhere" for them.
/// </summary>
public static partial class CoopFx
{
    /// <summary>Flag of a critical hit. The bits above the four flags hold the body's size, as <see cref="PackBody"/> packs it.</summary>
    public const int CritHit = 1;

    /// <summary>Flag of a hit whose victim is a foe of the heroes.</summary>
    public const int HostileHit = 2;

    /// <summary>Flag of a hit by a heavy blow.</summary>
    public const int HeavyHit = 4;

    /// <summary>Flag of health that was lost by bleeding.</summary>
    public const int BleedHit = 8;

    /// <summary>Most letters of a text that is accepted from a host.</summary>
    private const int LongestLabel = 200, LongestShout = 60;

    /// <summary>Metres that a warning reaches at most.</summary>
    private const float Widest = 100;

    static CoopFx()
    {
        Codecs.Register<FxMessage>(
            static (to, sent) =>
            {
                to.Byte((byte)sent.Kind);
                to.Vector(sent.Position);
                // No kind needs a greater value, but the damage of a blow may grow beyond what a reader accepts.
                to.Float(Math.Clamp(sent.Value, -MostId, MostId));
                to.Byte(sent.Flags);
                to.Double(sent.Since);
            },
            static from => new((Kind)from.Byte(), from.Vector(), from.Float(), from.Byte(), from.Double()));
        Codecs.Register<DangerMessage>(
            static (to, sent) =>
            {
                to.Byte((byte)sent.Danger.Shape);
                to.Vector(sent.Danger.At);
                to.Vector(sent.Danger.Way);
                to.Float(sent.Danger.Reach);
                to.Float(sent.Danger.Breadth);
                to.Float(sent.Danger.Seconds);
                to.Unsigned(sent.Under);
                to.Double(sent.Since);
            },
            static from => new(
                new(from.OneOf<Danger.Kind>(), from.Vector(), from.Vector(), from.Float(0, Widest), from.Float(0, 360), from.Float(0, 60)),
                from.UInt(), from.Double()));
        Codecs.Register<ShoutMessage>(
            static (to, sent) =>
            {
                to.Vector(sent.At);
                to.Text(sent.Text);
                to.Vector(new(sent.Colour.R, sent.Colour.G, sent.Colour.B));
            },
            static from =>
            {
                var (at, text, colour) = (from.Vector(), from.Text(LongestShout), from.Vector());
                return new(at, text, new(colour.X, colour.Y, colour.Z));
            });
        Codecs.Register<RewardMessage>(static (to, sent) => to.Text(sent.Label), static from => new(SafeText.Line(from.Text(LongestLabel))));
        Codecs.Register<RunMessage>(
            static (to, sent) =>
            {
                to.Signed(sent.Wave);
                to.Signed(sent.Difficulty);
                to.Signed(sent.Arena.Seed);
                to.Signed(sent.Arena.Wave);
                to.Signed(sent.Arena.Node.Tier);
                to.Signed(sent.Arena.Node.Index);
                to.Byte((byte)sent.Arena.Kind);
                to.Vector(sent.Arena.Centre);
                to.Float(sent.Arena.Yaw);
                to.Bytes(sent.Trail);
            },
            static from => new(
                from.Int(0, (int)MostWave), from.Int(),
                new(from.Int(), from.Int(0, (int)MostWave), new(from.Int(), from.Int()), from.OneOf<RouteNode>(), from.Vector(), from.Float()),
                from.Bytes().ToArray()));
    }

    /// <summary>
    /// The kinds of effect. Their numbers are sent, so they must not change. 7, 11, 12 and 19 are unused, since messages of their own have
    /// replaced them.
    /// </summary>
    public enum Kind : byte
    {
        Hit, Slam, SpawnDust, WaveStarted, WaveCleared, Countdown, ChestUnsealed, GameOver = 8, PerfectDodge,
        RockDeflected, ExitOpened = 13, MapTransition, BrazierToppled, PropRaised, Parry, RockImpact, MillstoneRolled = 20,
        OneEyedTell, Ignite, Abrek, Reinforcements, HostPause, Shove, Fireball, FirePool,
        FireRing, FireBreath, GloryWon, Bow, Arrow, Pvp, HeroTell, Embers, OathCircle, StoneWall, Leap, Sound, SeskaAims,
        SeskaLands, Forge, Number, Glow, Shimmer, Blade, Scarf,
        Falcon, Slash, PierceHit, CrowdHit,
    }

    /// <summary>Shows an effect on the guests' machines only, because it looks different here or has already happened.</summary>
    public static void Send(Kind kind, Vector3 position, float value = 0, byte flags = 0, bool reliable = false) =>
        RoguelikeNetworkManager.Host?.Send(new FxMessage(kind, position, value, flags, Clock.RealNow), reliable);

    /// <summary>Shows an effect here and on the guests' machines.</summary>
    public static void Show(Kind kind, Vector3 position, float value = 0, byte flags = 0, bool reliable = false)
    {
        Rows[kind].Show(new(kind, position, value, flags));
        Send(kind, position, value, flags, reliable);
    }

    public static void SendReward(string label) => RoguelikeNetworkManager.Host?.Send(new RewardMessage(label));

    /// <summary>Packs a body's size into the upper four bits of a hit's flags.</summary>
    public static byte PackBody(float body) => (byte)(Math.Clamp((int)MathF.Round((body - 1) * 5), 0, 15) << 4);

    /// <summary>Returns the size of the body in a hit's flags, where 1 is a man's.</summary>
    public static float UnpackBody(byte flags) => (flags >> 4) / 5f + 1;

    /// <param name="Value">A number whose meaning depends on the kind, as that of <paramref name="Flags"/> does.</param>
    /// <param name="Since">When the effect began, on the host's clock.</param>
    public readonly record struct FxMessage(Kind Kind, Vector3 Position, float Value, byte Flags, double Since = 0)
    {
        public int Number => (int)Value;
    }

    /// <param name="Under">Number in the session of the body that the warning moves and turns with, if there is one.</param>
    /// <param name="Since">When the warning began, on the host's clock.</param>
    public readonly record struct DangerMessage(Danger Danger, uint Under, double Since = 0);

    /// <summary>A short call at a place, in English.</summary>
    public readonly record struct ShoutMessage(Vector3 At, string Text, Colour Colour);

    public readonly record struct RewardMessage(string Label);

    /// <summary>How far a run has come, for a player who joins it.</summary>
    /// <param name="Wave">The latest wave that has begun; 0 before the first.</param>
    /// <param name="Trail">The party's way to its arena: the index of the node in each tier.</param>
    public readonly record struct RunMessage(int Wave, int Difficulty, StandingArena Arena, byte[] Trail);
}
