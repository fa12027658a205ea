namespace Domain.Economy.Loot;

public enum LootSelectionCode
{
    Ready = 0,
    NotFound = 1,
    InvalidOption = 2,

    /// <summary>The same option was taken before: nothing is left to do.</summary>
    AlreadyCollected = 3,

    /// <summary>Another option was taken before.</summary>
    Conflict = 4,
}
