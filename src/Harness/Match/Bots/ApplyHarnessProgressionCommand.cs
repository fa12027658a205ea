using Application.Commands;

namespace Harness.Match;

/// <summary>Sets all lasting upgrades of the village to the same factor, or, if that is 0, to those that the player has bought.</summary>
public sealed record ApplyHarnessProgressionCommand(double UniformMultiplier) : ICommand;
