namespace Roguelike.Network;

/// <summary>Relays effects and banners from the host to its clients.</summary>
public static partial class CoopFx
{
    public enum Kind : byte
    {
        Hit, Slam, SpawnDust, WaveStarted, WaveCleared, Countdown, ChestUnsealed, RewardGranted, GameOver, PerfectDodge,
        RockDeflected, RockIncoming, RunSeed, ExitOpened, MapTransition, BrazierToppled, PropRaised, Parry, RockImpact,
        ArenaFrame, MillstoneRolled, OneEyedTell, Ignite, Abrek, Reinforcements, HostPause, Shove, Fireball, FirePool,
        FireRing, FireBreath, GloryWon, Bow, Arrow, Pvp, HeroTell,
    }

    public static void Send(Kind kind, Vector3 position, float value = 0, byte flags = 0, bool reliable = false) { }

    public static void SendReward(string label) { }

    /// <summary>A body's size in the upper four bits of a hit's flags.</summary>
    public static byte PackBody(float body) => (byte)(Math.Clamp((int)MathF.Round((body - 1) * 5), 0, 15) << 4);
}
