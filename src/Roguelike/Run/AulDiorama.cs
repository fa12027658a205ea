namespace Roguelike.Run;

/// <summary>The home village as one sees it from the title.</summary>
public sealed partial class AulDiorama : Component;
