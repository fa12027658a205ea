namespace Varrow.Accounts;

/// <summary>Where the hosted service is, and the key that lets this game in. Whoever runs the game says so; otherwise there is none.</summary>
public static class SupabaseConfig
{
    public const string UrlVariable = "ZEVRIN_SUPABASE_URL", KeyVariable = "ZEVRIN_SUPABASE_ANON_KEY";

    public static string Url => Platform.Current.Variable(UrlVariable) ?? "";

    /// <summary>Belongs to the game, not to a player, and is sent with every request.</summary>
    public static string AnonKey => Platform.Current.Variable(KeyVariable) ?? "";

    /// <summary>Whether accounts, boards and clans can be offered at all: never where nobody sits before the game.</summary>
    public static bool IsConfigured => !Platform.Current.IsBatch && new SupabaseHttpClient(Url, AnonKey).IsConfigured;
}
