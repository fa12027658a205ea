namespace Roguelike.Feel;

/// <summary>Sounds whose moment only the host knows. Their numbers travel.</summary>
public enum Heard : byte
{
    Whiff, Swing, HeavyWhiff, HeavyBlow, Whirlwind, Dodge, GuardRaise, Block, Ability, ThrallSwing, GiantSwing,
    SeskaDraw, SeskaSweep, SeskaSpin, SeskaRustle, SeskaGuard, SeskaLeap, SeskaLand,
    ChargeDrum, VolleyDrum, Drums, Horn, KnifeDraw, LightThrow, HeavyThrow,
}

public sealed partial class JuiceKit
{
    /// <summary>Plays it here and on every other machine.</summary>
    /// <param name="value">The step of a row of blows, or how far a single one was charged.</param>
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
        }
    }
}
