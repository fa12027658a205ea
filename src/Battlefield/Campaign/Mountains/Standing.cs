namespace Battlefield.Campaign.Mountains;

/// <summary>How far the player has come with a village.</summary>
public enum Standing
{
    Locked, Open, Won,
}
