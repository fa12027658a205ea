using System.Text.Json;
using Application.Accounts.Progress;
using SharedKernel.Identifiers;
using Varrow.Accounts;

namespace Battlefield.Accounts;

/// <summary>What is known of an account's progress, as it is stored in the preferences.</summary>
internal sealed class KnownProgressRecord
{
    public string Account = "";
    public bool HasMoved;

    /// <summary>Each list holds one record or none.</summary>
    public List<ProgressDto> Stored = [], Sent = [];

    public static string Write(KnownCloudProgress known) => Json.Write(new KnownProgressRecord
    {
        Account = known.Account.ToString(), HasMoved = known.HasUnsent, Stored = ListOf(known.Stored), Sent = ListOf(known.Sent),
    });

    /// <summary>Returns null if the text can't be read, as if no account had ever been known.</summary>
    public static KnownCloudProgress? Read(string text)
    {
        try
        {
            return text.Length > 0 && Json.Read<KnownProgressRecord>(text) is { } record && PlayerId.TryParse(record.Account, out var account)
                ? new(account, record.Stored.FirstOrDefault()?.ToSnapshot(), record.Sent.FirstOrDefault()?.ToSnapshot(), record.HasMoved)
                : null;
        }
        catch (Exception error) when (error is JsonException or ArgumentException)
        {
            return null;
        }
    }

    private static List<ProgressDto> ListOf(CloudProgressSnapshot? snapshot) => snapshot is null ? [] : [ProgressDto.Of(snapshot)];
}
