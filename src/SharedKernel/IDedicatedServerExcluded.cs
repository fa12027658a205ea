namespace SharedKernel;

/// <summary>Marks what only presents the game and has no part in a server without a screen.</summary>
public interface IDedicatedServerExcluded;
