namespace Battlefield.Hud;

/// <summary>What the chosen stronghold needs of one trade.</summary>
/// <param name="Here">How many of them are inside.</param>
/// <param name="Coming">How many are on their way.</param>
/// <param name="Wanted">How many it takes.</param>
/// <param name="Mends">Whether the next one would be spent on its walls.</param>
/// <param name="IsHighest">They would raise it, but it stands as high as it gets.</param>
public readonly record struct RecruitNeed(int Here, int Coming, int Wanted, bool Mends = false, bool IsHighest = false)
{
    /// <summary>The same in a word or two.</summary>
    public string Words => Mends ? "REPAIRS" : IsHighest ? "TOP LEVEL"
        : Wanted <= Here ? "FULL" : Wanted <= Here + Coming ? "ON THE WAY" : $"{Wanted - Here - Coming} WANTED";
}
