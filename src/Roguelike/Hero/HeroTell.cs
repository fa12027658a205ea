namespace Roguelike.Hero;

/// <summary>Texts above a hero who has cheated death or got up again.</summary>
public enum HeroTell : byte
{
    SecondWind, RiseAgain, PapakhaHeld, Risen,
}
