namespace Engine;

/// <summary>Keeps the installed game up to date. It belongs to the Android application around the game; elsewhere there is none.</summary>
public interface IPackageUpdater
{
    /// <summary>Name of the installed package, such as "com.example.game".</summary>
    string Package { get; }

    /// <summary>Whether it looks for updates of this installation.</summary>
    bool IsEnabled { get; }

    /// <summary>Says whether the player has the game before him, whether an update would disturb him now, and which language he reads.</summary>
    void Poll(bool hasFocus, bool isIdle, string language);

    /// <summary>Tells it that nobody will poll it any more.</summary>
    void Detach();
}
