import type { SqlValue } from "../../platform/sqlite";
import type { RequestContext } from "./mapping";
import type { VariableValues } from "./operation";
import type { Sql } from "./sql";

/** What changes between two runs of one plan. */
export interface Run {
  readonly variables: VariableValues;
  readonly context: RequestContext;
}

type Gap = (run: Run) => Sql;

/** The text of a statement with gaps, which each run fills. */
export class Template {
  private readonly parts: (string | Gap)[] = [];

  text(text: string): this {
    const last = this.parts.length - 1;
    if (typeof this.parts[last] === "string") this.parts[last] += text;
    else this.parts.push(text);
    return this;
  }

  sql(fixed: Sql): this {
    if (fixed.values.length === 0) return this.text(fixed.text);
    return this.gap(() => fixed);
  }

  gap(fill: Gap): this {
    this.parts.push(fill);
    return this;
  }

  append(other: Template): this {
    this.parts.push(...other.parts);
    return this;
  }

  enclose(before: string, after: string): void {
    this.parts.unshift(before);
    this.text(after);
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
