namespace Battlefield.Hud;

/// <summary>Explains in one line why a village fell, so that the player does better next time.</summary>
public static class DefeatReason
{
    /// <summary>Said of a roused camp, which sends raids beyond its counted waves until it is taken.</summary>
    public const string Endless = "A roused camp keeps raiding until you take it";

    /// <summary>Number of warriors from which on the gold for them counts as the reason: it should have been spent.</summary>
    internal const int HoardedWarriors = 10;

    /// <param name="standing">Number of the player's towers that still stood at the end.</param>
    /// <param name="fallen">Number of towers that the player lost before.</param>
    /// <param name="affordable">Number of further warriors that the player's gold would have paid for.</param>
    /// <param name="endless">Whether a roused camp sent raids beyond its counted waves.</param>
    public static string Of(int standing, int fallen, int affordable, bool endless) => (standing, fallen) switch
    {
        _ when endless => Endless,
        (0, 0) => "No tower stood in their way",
        _ when affordable >= HoardedWarriors => $"You had the gold for {affordable} more people",
        (0, _) => "No tower was left to stop them",
        (_, > 0) => "Towers fell faster than they were raised",
        _ => "Too few towers, or too few people in them",
    };
}
