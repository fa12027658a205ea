namespace Roguelike.Foes;

/// <summary>The kinds of windup. What a player sees on the ground depends on them, on every machine.</summary>
public sealed partial class UlmarGiant
{
    public const byte Slam = 0, Throw = 1, Heave = 2, Twist = 3, BossRing = 4, BossCone = 5, BossMark = 6, BossCry = 7;
}
