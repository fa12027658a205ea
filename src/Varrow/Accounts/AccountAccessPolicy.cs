namespace Varrow.Accounts;

public static class AccountAccessPolicy
{
    public static AccountAccessState Evaluate(bool configured, bool batchOrHeadless, bool gameplayScene)
    {
        var enabled = configured && !batchOrHeadless;
        return new(enabled && !gameplayScene, enabled);
    }
}

/// <summary>Whether the button that opens the account may be seen, and whether the account may be opened at all.</summary>
public readonly record struct AccountAccessState(bool CornerButtonVisible, bool PanelAccessEnabled);
