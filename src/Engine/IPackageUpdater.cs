namespace Engine;

/// <summary>Keeps the installed game up to date. It belongs to the Android application around the game; elsewhere there is none.</summary>
public interface IPackageUpdater
{
    /// <summary>Name of the installed package, such as "com.example.game".</summary>
    string Package { get; }

    /// <summary>Whether this installation is kept up to date.</summary>
    bool IsEnabled { get; }

    /// <summary>Tells the updater about the game as it is now.</summary>
    /// <param name="isIdle">Whether an update would disturb no game in progress.</param>
    /// <param name="language">Code of the interface's language, such as "en".</param>
    void Poll(bool hasFocus, bool isIdle, string language);

    /// <summary>Called when the game polls no more.</summary>
    void Detach();
}
