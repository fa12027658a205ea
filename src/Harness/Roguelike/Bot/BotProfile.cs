namespace Harness.Roguelike;

/// <summary>How the bot plays.</summary>
public enum BotProfile
{
    /// <summary>Guards, rolls, flanks and picks its foes.</summary>
    Skilled,

    /// <summary>Walks up and presses one button.</summary>
    Spammer,

    /// <summary>Fights well but never defends itself.</summary>
    Facetank,
}
