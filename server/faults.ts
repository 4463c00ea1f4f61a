/** Faults that tests can switch on. They are plain data, so that another process can send them. */
export type Fault =
  /** Answers after a pause. */
  | { readonly kind: "slow"; readonly milliseconds: number }
  /** Answers with an HTTP status and does nothing. */
  | { readonly kind: "fail"; readonly status: number }
  /** Refuses requests with a larger body, as a proxy may do. */
  | { readonly kind: "limitBody"; readonly bytes: number }
  /** Refuses requests that have this text in their body, as a firewall may do, or with another status a server. */
  | { readonly kind: "block"; readonly text: string; readonly status?: number }
  /** Does the work and closes the line instead of answering. */
  | { readonly kind: "loseAnswer" }
  /** Does nothing and answers with this text; without one, with the page of a guest network. */
  | { readonly kind: "rubbish"; readonly text?: string }
  /** Sends each row of a download twice. */
  | { readonly kind: "repeatRows" }
  /** Takes no row of this table, or no row at all, and says so. */
  | { readonly kind: "refuseRows"; readonly table?: string }
  /** Says that the device was removed. */
  | { readonly kind: "deviceDeleted" }
  /** New devices wait for approval until this fault is removed. */
  | { readonly kind: "waitForApproval" };

export type FaultRule = Fault & {
  /** The start of the paths that the fault strikes. Without one, all but those of `CONTROL`. */
  readonly path?: string;
  /** How often the fault strikes. Without a number, until it is taken back. */
  readonly times?: number;
};

/** Where another process switches faults. No fault strikes there, or it could not be taken back. */
export const CONTROL = "/control";

export class Faults {
  readonly #rules = new Map<FaultRule, number>();

  /** Adds a fault. Gives the function that removes it. */
  add(rule: FaultRule): () => void {
    this.#rules.set(rule, rule.times ?? Infinity);
    return () => void this.#rules.delete(rule);
  }

  clear(): void {
    this.#rules.clear();
  }

  /** The fault of this kind that strikes this call. Taking it uses up one of its times. */
  take<K extends Fault["kind"]>(kind: K, path: string): Extract<FaultRule, { kind: K }> | undefined {
    if (path.startsWith(`${CONTROL}/`)) return undefined;
    for (const [rule, left] of this.#rules) {
      if (!isKind(rule, kind) || !path.startsWith(rule.path ?? "")) continue;
      if (left <= 1) this.#rules.delete(rule);
      else this.#rules.set(rule, left - 1);
      return rule;
    }
    return undefined;
  }
}

const isKind = <K extends Fault["kind"]>(rule: FaultRule, kind: K): rule is Extract<FaultRule, { kind: K }> =>
  rule.kind === kind;
