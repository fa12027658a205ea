using Application.Commands;

namespace Harness.Match;

/// <summary>Makes every lasting upgrade of the village multiply by the same, or, with 0, by what the player has bought.</summary>
public sealed record ApplyHarnessProgressionCommand(double UniformMultiplier) : ICommand;
