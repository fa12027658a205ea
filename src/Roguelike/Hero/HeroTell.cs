namespace Roguelike.Hero;

/// <summary>What is shown above a hero who cheated death.</summary>
public enum HeroTell : byte
{
    SecondWind, RiseAgain, PapakhaHeld,
}
