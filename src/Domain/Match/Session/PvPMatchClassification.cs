namespace Domain.Match.Session;

public enum PvPMatchClassification
{
    Ranked = 0,
    UnrankedPractice = 1,
}
