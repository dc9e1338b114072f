namespace Ostrel.Zelkor.Global;

/// <summary>A manager that counts what it has, for developers.</summary>
public interface IWithDebugInfo
{
    IDebugInfo GetDebugInfo();
}

/// <summary>Counters as columns of a table; each name and each value ends with a semicolon.</summary>
public interface IDebugInfo
{
    string GetCsvHeader();
    string GetCsvValues();
}
