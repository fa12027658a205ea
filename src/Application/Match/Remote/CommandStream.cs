using Application.Commands;
using static Application.Commands.CommandResultCode;

namespace Application.Match.Remote;

/// <summary>Remembers the last commands of one connection and their results, so that a command that arrives twice runs once.</summary>
internal sealed class CommandStream
{
    /// <summary>Most by which a command's number may exceed that of the command before it.</summary>
    private const int LargestNumberGap = 64;

    /// <summary>Most commands that are remembered. A new one replaces the oldest, if that has been answered.</summary>
    private const int MostRemembered = 64;

    private readonly Lock gate = new();
    private readonly OrderedDictionary<long, (string Fingerprint, Task<CommandResult> Answer)> remembered = [];
    private long highestNumber;

    /// <param name="run">Carries out the command. It never throws: every failure is a result.</param>
    public async ValueTask<CommandResult> RunOnceAsync(long number, string fingerprint, Func<ValueTask<CommandResult>> run)
    {
        TaskCompletionSource<CommandResult> answer = new();
        if (Recall(number, fingerprint, answer.Task) is { } known) return await known;
        var result = await run();
        answer.SetResult(result);
        return result;
    }

    /// <summary>Returns the answer to a command that is refused or already known. Returns null for a new one, which is remembered.</summary>
    private Task<CommandResult>? Recall(long number, string fingerprint, Task<CommandResult> answer)
    {
        lock (gate)
        {
            if (remembered.TryGetValue(number, out var known))
            {
                return known.Fingerprint == fingerprint
                    ? known.Answer
                    : Refuse(Conflict, "Command sequence was already used for a different payload.");
            }
            if (number <= highestNumber) return Refuse(Conflict, "Command sequence is stale.");
            if (number - highestNumber > LargestNumberGap) return Refuse(Conflict, "Command sequence is outside the acceptance window.");
            if (remembered.Count == MostRemembered)
            {
                if (!remembered.GetAt(0).Value.Answer.IsCompleted) return Refuse(Unavailable, "Command replay cache is busy.");
                remembered.RemoveAt(0);
            }
            remembered.Add(number, (fingerprint, answer));
            highestNumber = number;
            return null;
        }

        static Task<CommandResult> Refuse(CommandResultCode code, string message) => Task.FromResult(CommandResult.Failure(code, message));
    }
}
