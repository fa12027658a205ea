namespace Battlefield.Hud;

/// <summary>What the chosen stronghold needs of one trade.</summary>
/// <param name="Here">How many of them are inside.</param>
/// <param name="Coming">How many are on their way.</param>
/// <param name="Wanted">How many it takes.</param>
/// <param name="Repairs">How many will be spent on its walls before any of them counts.</param>
/// <param name="IsHighest">They would raise it, but it stands as high as it gets.</param>
public readonly record struct RecruitNeed(int Here, int Coming, int Wanted, int Repairs = 0, bool IsHighest = false)
{
    /// <summary>The same in a word or two.</summary>
    public string Words => Open > 0 ? $"{Open} WANTED" : Missing > 0 ? "ON THE WAY" : IsHighest ? "TOP LEVEL" : "FULL";

    /// <summary>How many more should be sent.</summary>
    public int Open => Math.Max(0, Missing - Coming);

    private int Missing => Repairs + (IsHighest ? 0 : Math.Max(0, Wanted - Here));
}
