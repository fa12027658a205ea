namespace Roguelike.Hero;

/// <summary>What is shown above a hero who cheated death or stands again.</summary>
public enum HeroTell : byte
{
    SecondWind, RiseAgain, PapakhaHeld, Risen,
}
