namespace Ostrel.Zelkor.Mission;

/// <summary>Has characters in its care, who count towards what the city can hold.</summary>
public interface INPCHolder : IBean
{
    int GetNpcCount();
}
