namespace Varrow.Accounts;

/// <summary>Address and key of the hosted service, as set by the operator of the game. Without them there is no service.</summary>
public static class SupabaseConfig
{
    public const string UrlVariable = "ZEVRIN_SUPABASE_URL", KeyVariable = "ZEVRIN_SUPABASE_ANON_KEY";

    public static string Url => Platform.Current.GetVariable(UrlVariable) ?? "";

    /// <summary>The key of the game, not of a player. It is sent with every request.</summary>
    public static string AnonKey => Platform.Current.GetVariable(KeyVariable) ?? "";

    /// <summary>Whether accounts, leaderboards and clans can be offered. A program without a player in front of it never offers them.</summary>
    public static bool IsConfigured => !Platform.Current.IsBatch && new SupabaseHttpClient(Url, AnonKey).IsConfigured;
}
