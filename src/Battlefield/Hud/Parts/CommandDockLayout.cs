namespace Battlefield.Hud;

/// <summary>Measures of the dock along the lower edge: its height, and how far its content keeps from the sides.</summary>
public static class CommandDockLayout
{
    /// <summary>Free space between the recruits' cards and what surrounds them. On an upright screen there is a little less.</summary>
    public const float Gap = 24;

    /// <summary>Whether the screen is wide enough for recruitment and the shop side by side.</summary>
    public static bool UsesSingleRow(int width, int height) => height * 1.25f <= width;

    public static float BottomInset(int width, int height) => width < height || UsesSingleRow(width, height) ? 0 : 72;

    public static float Height(int width, int height, bool hasPurchases)
    {
        var portrait = width < height;
        var belowRecruits = hasPurchases && !UsesSingleRow(width, height) ? PurchaseTray.Height(width, height) : portrait ? 14 : Gap;
        return MathF.Round((RecruitmentBar.Height + Gap) * RecruitmentBar.ScaleOn(portrait)) + belowRecruits;
    }

    /// <summary>Returns the distance between the content and each side, so that content is never spread wider than 2800 units.</summary>
    public static float SideInset(float canvasWidth) => MathF.Max(32, (canvasWidth - 2800) / 2 + 32);
}
