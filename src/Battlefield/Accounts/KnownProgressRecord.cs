using System.Text.Json;
using Application.Accounts.Progress;
using SharedKernel.Identifiers;
using Varrow.Accounts;

namespace Battlefield.Accounts;

/// <summary>How what is known of an account's progress stands among the preferences.</summary>
internal sealed class KnownProgressRecord
{
    public string Account = "";
    public bool HasMoved;

    /// <summary>Each holds one record or none.</summary>
    public List<ProgressDto> Stored = [], Sent = [];

    public static string Write(KnownCloudProgress known) => Json.Write(new KnownProgressRecord
    {
        Account = known.Account.ToString(), HasMoved = known.HasMoved, Stored = ListOf(known.Stored), Sent = ListOf(known.Sent),
    });

    /// <summary>What can't be read is as if no account had ever been heard of.</summary>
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
