import type { SqlRow } from "../../platform/sqlite";
import type { DateCode } from "../entities";
import { BaseRepository } from "./BaseRepository";
import { getBackgroundFile, type JsonObject, parseJson } from "./labelDetails";

interface LabelDetails {
  readonly name: string;
  readonly requiresInput: boolean;
  readonly parentTemplateId: string | null;
  readonly productId: string | null;
  readonly templateVars: JsonObject | null;
  readonly backgroundUri: string | null;
}

const PLACE_COLUMNS = ["id", "name", "phoneNumber", "streetAddress", "city", "state", "zip"] as const;
type PlaceVariables = Readonly<Record<(typeof PLACE_COLUMNS)[number], string | null>>;

/** What labels can print about the place where they are made. */
export interface LabelVariables {
  readonly location: PlaceVariables;
  readonly company: PlaceVariables;
}

const columnIn = (place: keyof LabelVariables, column: string) =>
  `${place}${column[0]?.toUpperCase()}${column.slice(1)}`;

const placeVariables = (row: SqlRow, place: keyof LabelVariables) =>
  Object.fromEntries(
    PLACE_COLUMNS.map((column) => {
      const value = row[columnIn(place, column)] ?? null;
      const isAlwaysText = column === "phoneNumber" || column === "zip";
      return [column, isAlwaysText ? String(value ?? "") : value];
    }),
  ) as PlaceVariables;

export class DateCodeRepository extends BaseRepository<typeof DateCode> {
  /** Fails if the label is gone, or was withdrawn. */
  async getLatestDetails(id: string): Promise<LabelDetails> {
    const [label] = await this.find({
      where: { id, active: 1 },
      select: [
        "productName",
        "requiresInput",
        "parentTemplateId",
        "productId",
        "templateVars",
        "backgroundId",
      ],
    });
    if (!label) throw new Error(`There is no label ${id}`);
    return {
      name: label.productName ?? "",
      requiresInput: label.requiresInput === 1,
      parentTemplateId: label.parentTemplateId,
      productId: label.productId,
      templateVars: parseJson(label.templateVars),
      backgroundUri: await getBackgroundFile(this.connection, label.backgroundId),
    };
  }

  /**
   * Stores what rendering has found out about a label. Gives false when there is no such label. Leaves no mark: an
   * upload would send the label's older values, too, and undo what the office has changed since.
   */
  async updateLabelCache(id: string, cache: object | null): Promise<boolean> {
    if (!(await this.exists({ id }))) return false;
    // Changed by SQL: writing back a text that was read before could undo what the server has sent meanwhile.
    this.append([
      [
        "UPDATE DateCode SET templateVars = json_set(ifnull(templateVars, '{}'), '$.cache', json(?)) WHERE id = ?",
        [JSON.stringify(cache), id],
      ],
    ]);
    await this.save();
    return true;
  }

  /** Empty until the location's own rows have been downloaded. */
  async getLabelVariables(): Promise<Partial<LabelVariables>> {
    const columns = (["location", "company"] as const).flatMap((place) =>
      PLACE_COLUMNS.map((column) => `${place}.${column} AS ${columnIn(place, column)}`),
    );
    const rows = await this.read<SqlRow>(
      `SELECT ${columns.join(", ")} FROM Location INNER JOIN Company ON Location.companyId = Company.id LIMIT 1`,
    );
    return this.dbLabelVariablesToLabelVariables(rows)[0] ?? {};
  }

  dbLabelVariablesToLabelVariables(rows: readonly SqlRow[]): LabelVariables[] {
    return rows.map((row) => ({
      location: placeVariables(row, "location"),
      company: placeVariables(row, "company"),
    }));
  }
}
