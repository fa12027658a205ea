namespace Harness.Match;

/// <summary>Receives the report of a run.</summary>
public interface IHarnessReportPort
{
    void Write(MatchHarnessReport report);
}
