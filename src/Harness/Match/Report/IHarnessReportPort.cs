namespace Harness.Match;

/// <summary>Takes the report of a run.</summary>
public interface IHarnessReportPort
{
    void Write(MatchHarnessReport report);
}
