import { clock, type TimerHandle } from "../../platform/clock";
import type { LogFields } from "./entries";
import type { Logger } from "./logger";

// Times what takes several steps, from a person's press to what they see of it.

type EndData = Readonly<Record<string, unknown>>;

/** What becomes of an open flow when another one of its tag begins. Without a strategy both go on. */
export const FLOW_CANCEL_STRATEGY = { TAKE_LATEST: "TAKE_LATEST" } as const;

interface FlowOptions {
  /** Recorded with the flow. */
  readonly data?: LogFields;
  readonly cancelStrategy?: keyof typeof FLOW_CANCEL_STRATEGY;
  /** Milliseconds after which the flow ends unfinished. */
  readonly timeout?: number;
  /** Makes what the metrics get of the flow's record; null keeps it out of them. Without it they get the duration. */
  readonly "%metric"?: ((record: LogFields) => LogFields) | null;
}

interface Flow {
  readonly isEndedBy: (endData: EndData) => boolean;
  readonly logger: Logger;
  readonly data: LogFields | undefined;
  readonly metric: FlowOptions["%metric"];
  readonly start: number;
  readonly timer?: TimerHandle;
}

/** Flows whose end never comes, such as for a row that nobody scrolls to, make room for later ones. */
const MOST_OPEN = 50;
const open = new Map<string, readonly Flow[]>();

const close = (
  tag: string,
  closed: readonly Flow[],
  write: (flow: Flow, record: LogFields) => void,
): void => {
  open.set(
    tag,
    (open.get(tag) ?? []).filter((flow) => !closed.includes(flow)),
  );
  for (const flow of closed) {
    clock.clearTimeout(flow.timer);
    const record = { ...flow.data, "%dt": clock.now() - flow.start };
    write(flow, flow.metric === undefined ? record : { ...record, "%metric": flow.metric?.(record) ?? null });
  }
};

const begin = (
  tag: string,
  isEndedBy: Flow["isEndedBy"],
  logger: Logger,
  { data, cancelStrategy, timeout, "%metric": metric }: FlowOptions = {},
): void => {
  if (cancelStrategy) close(tag, open.get(tag) ?? [], () => {});
  const expire = () => close(tag, [flow], (_, record) => logger(tag, { ...record, timedOut: true }));
  const timer = timeout === undefined ? undefined : clock.setTimeout(expire, timeout);
  const flow: Flow = { isEndedBy, logger, data, metric, start: clock.now(), timer };
  open.set(tag, [...(open.get(tag) ?? []), flow].slice(-MOST_OPEN));
};

/** Screens call it on every update: an end that nobody waits for does nothing. */
const end = (
  tag: string,
  endData: EndData = {},
  { beforeEventPush = (record) => record }: { beforeEventPush?: (record: LogFields) => LogFields } = {},
): void => {
  const flows = open.get(tag);
  if (!flows?.length) return;
  const ended = flows.filter((flow) => flow.isEndedBy(endData));
  close(tag, ended, ({ logger }, record) => logger(tag, beforeEventPush(record)));
};

const mark = (tag: string, markName: string, fields?: LogFields): void => {
  for (const { logger, start } of open.get(tag) ?? [])
    logger(tag, { ...fields, mark: markName, "%dt": clock.now() - start });
};

const fail = (tag: string, data?: LogFields, error?: unknown): void =>
  close(tag, open.get(tag) ?? [], ({ logger }, record) => logger.error(tag, error, { ...record, ...data }));

export const FlowMetrics = { begin, mark, end, fail };
