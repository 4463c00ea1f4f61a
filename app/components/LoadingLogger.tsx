import { type ReactNode, useEffect, useEffectEvent, useRef } from "react";
import { type LogFields, loggers } from "../core/logging";
import { clock } from "../platform/clock";

interface LoadTime {
  readonly loggerName: keyof typeof loggers;
  /** The name of the event. */
  readonly signature: string;
  readonly additionalLogFields?: LogFields;
}

const logLoadTime = ({ loggerName, signature, additionalLogFields }: LoadTime, start: number): void =>
  void loggers[loggerName](signature, { "%dt": clock.now() - start, ...additionalLogFields });

interface LoadingLoggerProps extends LoadTime {
  readonly isLoading: boolean;
  readonly children?: ReactNode;
}

/** Logs how long each loading took, once it has ended. One that is left before is not counted. */
export const LoadingLogger = ({ isLoading, children, ...loadTime }: LoadingLoggerProps) => {
  const start = useRef<number>(null);
  const log = useEffectEvent((since: number) => logLoadTime(loadTime, since));
  useEffect(() => {
    if (isLoading) {
      start.current = clock.now();
    } else if (start.current !== null) {
      log(start.current);
      start.current = null;
    }
  }, [isLoading]);
  return children;
};
