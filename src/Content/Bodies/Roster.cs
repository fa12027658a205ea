namespace Content.Bodies;

/// <summary>Every figure, one file each: a function of a few colours or a seed, put together from shared parts.</summary>
public static partial class Roster
{
    public static Blueprint[] All() =>
        [Swordsman(), Bowman(), Axeman(), Abrek(), Kinsman(), Thrall(), Slinger(), StoneGiant(), ForgeSmith(), SwordGiant()];
}
