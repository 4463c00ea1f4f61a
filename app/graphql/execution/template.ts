import type { SqlValue } from "../../platform/sqlite";
import type { RequestContext } from "./mapping";
import type { VariableValues } from "./operation";
import type { Sql } from "./sql";

/** What one execution brings to a plan. */
export interface Run {
  readonly variables: VariableValues;
  readonly context: RequestContext;
}

type Gap = (run: Run) => Sql;

/** Statement text with gaps for what only a run knows. */
export class Template {
  private readonly parts: (string | Gap)[] = [];

  text(text: string): void {
    const last = this.parts.length - 1;
    if (typeof this.parts[last] === "string") this.parts[last] += text;
    else this.parts.push(text);
  }

  sql(fixed: Sql): void {
    if (fixed.values.length === 0) this.text(fixed.text);
    else this.parts.push(() => fixed);
  }

  gap(fill: Gap): void {
    this.parts.push(fill);
  }

  fill(run: Run): Sql {
    let text = "";
    const values: SqlValue[] = [];
    for (const part of this.parts)
      if (typeof part === "string") text += part;
      else {
        const filled = part(run);
        text += filled.text;
        values.push(...filled.values);
      }
    return { text, values };
  }
}
