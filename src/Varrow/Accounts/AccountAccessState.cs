namespace Varrow.Accounts;

/// <summary>Whether the button that opens the account may be seen, and whether the account may be opened at all.</summary>
public readonly record struct AccountAccessState(bool CornerButtonVisible, bool PanelAccessEnabled);
