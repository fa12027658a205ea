namespace Roguelike.Network;

/// <summary>
/// Relays what happens once from the host to its clients: each effect as a kind and a few numbers, and banners as text. What
/// the numbers mean stands in one table for all machines.
/// </summary>
public static partial class CoopFx
{
    private const int LongestLabel = 200;

    static CoopFx()
    {
        Codecs.Register<FxMessage>(
            static (to, sent) =>
            {
                to.Byte((byte)sent.Kind);
                to.Vector(sent.Position);
                to.Float(sent.Value);
                to.Byte(sent.Flags);
            },
            static from => new((Kind)from.Byte(), from.Vector(), from.Float(), from.Byte()));
        Codecs.Register<RewardMessage>(static (to, sent) => to.Text(sent.Label), static from => new(from.Text(LongestLabel)));
        Codecs.Register<RunMessage>(
            static (to, sent) =>
            {
                to.Signed(sent.Wave);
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
                from.Int(0, (int)MostWave),
                new(from.Int(), from.Int(0, (int)MostWave), new(from.Int(), from.Int()), from.OneOf<RouteNode>(), from.Vector(), from.Float()),
                from.Bytes().ToArray()));
    }

    /// <summary>Their numbers travel. What 12 and 19 told has a message of its own.</summary>
    public enum Kind : byte
    {
        Hit, Slam, SpawnDust, WaveStarted, WaveCleared, Countdown, ChestUnsealed, RewardGranted, GameOver, PerfectDodge,
        RockDeflected, RockIncoming, ExitOpened = 13, MapTransition, BrazierToppled, PropRaised, Parry, RockImpact, MillstoneRolled = 20,
        OneEyedTell, Ignite, Abrek, Reinforcements, HostPause, Shove, Fireball, FirePool,
        FireRing, FireBreath, GloryWon, Bow, Arrow, Pvp, HeroTell, Embers, OathCircle, StoneWall, Leap, Sound,
    }

    /// <summary>Shows on the other machines what looks different here, or has happened here anyway.</summary>
    public static void Send(Kind kind, Vector3 position, float value = 0, byte flags = 0, bool reliable = false) =>
        RoguelikeNetworkManager.Host?.Send(new FxMessage(kind, position, value, flags), reliable);

    /// <summary>Shows it here and on every other machine.</summary>
    public static void Show(Kind kind, Vector3 position, float value = 0, byte flags = 0, bool reliable = false)
    {
        Rows[kind].Show(new(kind, position, value, flags));
        Send(kind, position, value, flags, reliable);
    }

    public static void SendReward(string label) => RoguelikeNetworkManager.Host?.Send(new RewardMessage(label));

    /// <summary>A body's size in the upper four bits of a hit's flags.</summary>
    public static byte PackBody(float body) => (byte)(Math.Clamp((int)MathF.Round((body - 1) * 5), 0, 15) << 4);

    public static float UnpackBody(byte flags) => (flags >> 4) / 5f + 1;

    public readonly record struct FxMessage(Kind Kind, Vector3 Position, float Value, byte Flags)
    {
        public int Number => (int)Value;
    }

    public readonly record struct RewardMessage(string Label);

    /// <summary>How far a run is that somebody joins.</summary>
    /// <param name="Wave">The last that has begun; 0 before the first.</param>
    /// <param name="Trail">The party's way to that arena: which node of each tier.</param>
    public readonly record struct RunMessage(int Wave, StandingArena Arena, byte[] Trail);
}
