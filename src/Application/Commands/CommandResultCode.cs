namespace Application.Commands;

/// <summary>How a command ended. The numbers travel between machines and never change.</summary>
public enum CommandResultCode
{
    /// <summary>No result at all: a default value that nobody filled in.</summary>
    Uninitialized = 0,
    Success = 1,
    Invalid = 2,
    NotFound = 3,
    Forbidden = 4,
    Unavailable = 5,
    Cancelled = 6,
    InsufficientResources = 7,
    Conflict = 8,
}
