using Application.Commands;

namespace Application.Match.Status;

/// <summary>Ends the match. Only the program itself may say so.</summary>
public sealed record CompleteMatchCommand(bool Victory) : MatchCommand;
