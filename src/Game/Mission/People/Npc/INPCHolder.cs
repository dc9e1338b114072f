namespace Ostrel.Zelkor.Mission;

/// <summary>A manager with people of its own, who count towards the limit for the whole city.</summary>
public interface INPCHolder : IBean
{
    int GetNpcCount();
}
