namespace Application.Game.Scenes;

/// <summary>The match that runs in the game, if there is one.</summary>
public interface IActiveMatchLifetime
{
    bool HasActiveMatch { get; }

    void EndActiveMatch();
}
