namespace Application.Commands;

/// <summary>The result of a command. A refusal is a result like any other, never an exception.</summary>
public readonly record struct CommandResult
{
    internal const string DispatchCancelled = "Command dispatch was cancelled.";

    private readonly string? message;

    public CommandResult(CommandResultCode code, string? message) => (Code, this.message) = (code, message ?? "");

    public string Message => message ?? "";

    public CommandResultCode Code { get; }

    public bool IsSuccess => Code == CommandResultCode.Success;

    public bool IsInitialized => Code != CommandResultCode.Uninitialized;

    public static CommandResult Success() => Success("");

    public static CommandResult Success(string? message) => new(CommandResultCode.Success, message);

    public static CommandResult Failure(CommandResultCode code, string? message) =>
        code is CommandResultCode.Uninitialized or CommandResultCode.Success
            ? throw new ArgumentException("Failure requires a non-success result code.", nameof(code))
            : new(code, message);

    public static CommandResult Cancelled(string? message) => new(CommandResultCode.Cancelled, message);

    /// <summary>Returned by every stage that finds its dispatch cancelled.</summary>
    internal static CommandResult Cancelled() => Cancelled(DispatchCancelled);
}

/// <summary>How a command ended. The numbers travel between machines and never change.</summary>
public enum CommandResultCode
{
    /// <summary>No result at all: a default value that was never filled in.</summary>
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
