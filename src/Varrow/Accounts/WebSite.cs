namespace Varrow.Accounts;

/// <summary>The maker's website for players. The operator of the game sets its address.</summary>
public static class WebSite
{
    public const string Variable = "ZEVRIN_SITE_URL";

    public static bool IsConfigured => Address.Length > 0;

    private static string Address =>
        Platform.Current.GetVariable(Variable) is { } text && Uri.TryCreate(text, UriKind.Absolute, out var site) && site.Scheme == Uri.UriSchemeHttps
            ? text.TrimEnd('/')
            : "";

    /// <summary>Opens a page in the player's own browser.</summary>
    public static void Open(string page) => Platform.Current.Browse(new(Address + page));
}
