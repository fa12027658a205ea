namespace Content.Places;

/// <summary>One thing of the shell: what it is, where it stands from the middle, how it is turned in degrees, and its
/// size.</summary>
public readonly record struct Standing(string Kind, float X, float Z, float Turn, float Size);
