using Silk.NET.OpenGL;

namespace Tollaven.Engine;

/// <summary>Asks the graphics chip how long a frame took it. The answer comes a few frames late; nobody waits for it.</summary>
sealed class ChipTimer(GL gl) : IDisposable
{
    readonly uint[] questions = [gl.GenQuery(), gl.GenQuery(), gl.GenQuery(), gl.GenQuery()];
    int asked, answered;

    public double Milliseconds { get; private set; }

    /// <summary>False while all questions are still open: this frame goes unmeasured.</summary>
    public bool Begin()
    {
        for (; answered < asked; answered++)
        {
            var question = questions[answered % questions.Length];
            gl.GetQueryObject(question, QueryObjectParameterName.ResultAvailable, out int isThere);
            if (isThere == 0)
                break;
            gl.GetQueryObject(question, QueryObjectParameterName.Result, out ulong nanoseconds);
            Milliseconds = nanoseconds / 1e6;
        }
        if (asked - answered == questions.Length)
            return false;
        gl.BeginQuery(QueryTarget.TimeElapsed, questions[asked++ % questions.Length]);
        return true;
    }

    public void End() => gl.EndQuery(QueryTarget.TimeElapsed);
    public void Dispose() => gl.DeleteQueries(questions);
}
