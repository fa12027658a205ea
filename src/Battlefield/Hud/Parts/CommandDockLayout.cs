namespace Battlefield.Hud;

/// <summary>Measures of the dock along the lower edge: its height, and how far its content keeps from the sides.</summary>
public static class CommandDockLayout
{
    /// <summary>Factor by which the cards of <see cref="RecruitmentBar"/> are larger in landscape.</summary>
    public const float LandscapeCardScale = 1.045f;

    /// <summary>Width of <see cref="RecruitmentBar"/> in landscape, 990 times that factor, and the gap between it and the shop.</summary>
    public const float RecruitmentWidth = 1034.55f, TrayGap = 24;

    /// <summary>Heights of recruitment by itself, and of its row above an open shop.</summary>
    private const float UprightHeight = 320, LandscapeHeight = 344, UprightRowHeight = 306, LandscapeRowHeight = 320;

    /// <summary>Whether the screen is wide enough for recruitment and the shop side by side.</summary>
    public static bool UsesSingleRow(int width, int height) => height * 1.25f <= width;

    public static float BottomInset(int width, int height) => width < height || UsesSingleRow(width, height) ? 0 : 72;

    public static float Height(int width, int height, bool hasPurchases)
    {
        var portrait = width < height;
        return hasPurchases && !UsesSingleRow(width, height)
            ? PurchaseTrayLayout.Height(width, height) + (portrait ? UprightRowHeight : LandscapeRowHeight)
            : portrait ? UprightHeight : LandscapeHeight;
    }

    /// <summary>Returns the distance between the content and each side, so that content is never spread wider than 2800 units.</summary>
    public static float SideInset(float canvasWidth) => MathF.Max(32, (canvasWidth - 2800) / 2 + 32);
}
