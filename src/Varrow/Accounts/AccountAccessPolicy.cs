namespace Varrow.Accounts;

public static class AccountAccessPolicy
{
    public static AccountAccessState Evaluate(bool configured, bool batchOrHeadless, bool gameplayScene)
    {
        var enabled = configured && !batchOrHeadless;
        return new(enabled && !gameplayScene, enabled);
    }
}
