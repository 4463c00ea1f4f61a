import { logGeneral } from "../../core/logging";
import type { ScriptPageControls } from "../../platform/scriptPage/types";

/** The page's answer, or the reason why there is none. */
type Outcome =
  | { readonly res: string; readonly err?: never }
  | { readonly res?: never; readonly err: unknown };

interface Job {
  isRunning: boolean;
  readonly script: string;
  readonly finish: (outcome: Outcome) => void;
}

const ERROR_START = '{"error"';

/** Reads an error. An incomplete message counts as an error too, so that its job ends. */
const readError = (text: string): unknown => {
  try {
    return (JSON.parse(text) as { readonly error: unknown }).error;
  } catch {
    return text;
  }
};

/** Runs scripts in a hidden page, one after another: only a browser draws HTML. Each answers with one text. */
class Executor {
  private page: ScriptPageControls | null = null;
  private readonly jobs: Job[] = [];

  /** The page that scripts run in; null when it is gone. */
  readonly mount = (page: ScriptPageControls | null): void => {
    this.page = page;
  };

  async execute(script: string): Promise<Outcome> {
    if (!this.page) throw new Error("Could not find a mounted WebViewExecutor.Component");
    return new Promise((finish) => {
      this.jobs.push({ isRunning: false, script, finish });
      this.runNext();
    });
  }

  readonly onMessage = (text: string): void => {
    if (this.jobs.length === 0) return;
    if (text.startsWith(ERROR_START)) {
      const error = readError(text);
      logGeneral.error("WEBVIEW_SCRIPT_ERROR", undefined, { error });
      this.finish({ err: error });
    } else this.finish({ res: text });
  };

  readonly onError = (event: unknown): void => {
    logGeneral.error("WEBVIEW_SCRIPT_FAILED", undefined, { event });
    this.finish({ err: event });
  };

  /** Begins with a new page. Scripts that were given before are dropped. */
  reset(): void {
    this.page?.restart();
    for (const { finish } of this.jobs.splice(0)) {
      logGeneral.error("WEBVIEW_SCRIPT_FAILED");
      finish({ err: "Restarting executor." });
    }
  }

  private finish(outcome: Outcome): void {
    this.jobs.shift()?.finish(outcome);
    this.runNext();
  }

  private runNext(): void {
    const [job] = this.jobs;
    if (!job || job.isRunning) return;
    job.isRunning = true;
    this.page?.inject(job.script);
  }
}

export const WebViewExecutor = new Executor();
