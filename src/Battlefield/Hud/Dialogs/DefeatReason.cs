namespace Battlefield.Hud;

/// <summary>Why a village fell, in one line, so that the next try begins better.</summary>
public static class DefeatReason
{
    /// <summary>Of a camp that some of the player's people have entered, but too few to take it.</summary>
    public const string Endless = "A roused camp keeps raiding until you take it";

    /// <summary>Whoever keeps gold for so many has saved at the wrong time.</summary>
    private const int Hoard = 10;

    /// <param name="standing">Towers that guarded it at the end.</param>
    /// <param name="fallen">How often one fell before.</param>
    /// <param name="affordable">How many more people the purse would have paid.</param>
    /// <param name="endless">Whether a camp sent more raids than were counted.</param>
    public static string Of(int standing, int fallen, int affordable, bool endless) => (standing, fallen) switch
    {
        _ when endless => Endless,
        (0, 0) => "No tower stood in their way",
        _ when affordable >= Hoard => $"You had the gold for {affordable} more people",
        (0, _) => "No tower was left to stop them",
        (_, > 0) => "Towers fell faster than they were raised",
        _ => "Too few towers, or too few people in them",
    };
}
