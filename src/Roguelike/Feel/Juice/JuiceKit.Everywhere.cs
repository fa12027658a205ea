namespace Roguelike.Feel;

/// <summary>Sounds whose moment only the host knows. Their numbers travel.</summary>
public enum Heard : byte
{
    Whiff, Swing, HeavyWhiff, HeavyBlow, Whirlwind, Dodge, GuardRaise, Block, Ability, ThrallSwing, GiantSwing,
    SeskaDraw, SeskaSweep, SeskaSpin, SeskaRustle, SeskaGuard, SeskaLeap, SeskaLand,
    ChargeDrum, VolleyDrum, Drums, Horn, KnifeDraw, LightThrow, HeavyThrow, Hit, CritHit, WeakSpot, Clang, Slam, Shatter, ChainCast,
    AllySwing, KinParry, Roar, WarCry, Chest,
}

/// <content>
/// Only the host plays the fight: what his own part of it shows or plays by anything but these stays on his machine. What needs a look
/// of its own is a row of <see cref="CoopFx"/>, and what lasts a <see cref="Synced{T}"/> of the body that it is about.
/// </content>
public sealed partial class JuiceKit
{
    /// <summary>
    /// Warns of a blow, here and on every other machine. Who strikes holds the sign while he does. Not for a giant's windups: guests see
    /// by their <see cref="Windup"/> what to beware of.
    /// </summary>
    /// <param name="under">Whom a sweep stays under and turns with.</param>
    public static DangerMarkerPulse Everywhere(Danger danger, Component? under = null)
    {
        RoguelikeNetworkManager.Host?.Send(new CoopFx.DangerMessage(danger, RoguelikeNetworkManager.IdOf(under)));
        return danger.Show(under != null ? under.Transform : null);
    }

    /// <summary>Calls something out over a place, here and on every other machine.</summary>
    /// <param name="call">In English.</param>
    public static void Everywhere(string call, Vector3 at, Colour colour)
    {
        RoguelikeNetworkManager.Host?.Send(new CoopFx.ShoutMessage(at, call, colour), reliable: false);
        DamagePopup.SpawnText(at, call, colour, .08f);
    }

    /// <summary>Plays it here and on every other machine.</summary>
    /// <param name="value">The step of a row of blows, how far a single one was charged, or whose voice it is.</param>
    public static void Everywhere(Heard sound, Vector3 at, float value = 0) =>
        CoopFx.Show(CoopFx.Kind.Sound, at, value, (byte)sound);

    internal static void Play(Heard sound, Vector3 at, float value)
    {
        switch (sound)
        {
            case Heard.Whiff or Heard.Swing: PlaySwing(at, (int)value, connected: sound == Heard.Swing); break;
            case Heard.HeavyWhiff or Heard.HeavyBlow: PlayHeavyRelease(at, value, connected: sound == Heard.HeavyBlow); break;
            case Heard.Whirlwind: PlayWhirlwind(at); break;
            case Heard.Dodge: PlayDodge(at); break;
            case Heard.GuardRaise: PlayGuardRaise(at); break;
            case Heard.Block: PlayBlock(at); break;
            case Heard.Ability: PlayAbility(at); break;
            case Heard.ThrallSwing: PlayEnemySwing(at); break;
            case Heard.GiantSwing: PlayGiantSwing(at); break;
            case Heard.SeskaDraw: PlaySeskaDraw(at); break;
            case Heard.SeskaSweep: PlaySeskaSweep(at, (int)value); break;
            case Heard.SeskaSpin: PlaySeskaSpin(at); break;
            case Heard.SeskaRustle: PlaySeskaRustle(at); break;
            case Heard.SeskaGuard: PlaySeskaGuard(at); break;
            case Heard.SeskaLeap: PlaySeskaLeap(at); break;
            case Heard.SeskaLand: PlaySeskaLand(at); break;
            case Heard.ChargeDrum or Heard.VolleyDrum: PlayWarDrum(volley: sound == Heard.VolleyDrum); break;
            case Heard.Drums: PlayDrums(); break;
            case Heard.Horn: PlayHorn(); break;
            case Heard.KnifeDraw: PlayKnifeDraw(at); break;
            case Heard.LightThrow or Heard.HeavyThrow: PlayThrow(at, light: sound == Heard.LightThrow); break;
            case Heard.Hit or Heard.CritHit: PlayHit(at, crit: sound == Heard.CritHit, pierce: false, crowd: false); break;
            case Heard.WeakSpot: PlaySeskaHit(at, knee: true); break;
            case Heard.Clang: PlayClang(at); break;
            case Heard.Slam: PlaySlam(at); break;
            case Heard.Shatter: PlayShatter(at); break;
            case Heard.ChainCast: PlayChainCast(at); break;
            case Heard.AllySwing: PlayAllySwing(at); break;
            case Heard.KinParry: PlayKinParry(at); break;
            case Heard.Roar: PlayRoar(at, (int)value); break;
            case Heard.Chest: PlayChest(); break;
            case Heard.WarCry: PlayWarCry(at, (int)value); break;
        }
    }
}
