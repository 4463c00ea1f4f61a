import type { DateCodeTemplate } from "../entities";
import type { RowOf } from "../entities/declare";
import { BaseRepository } from "./BaseRepository";
import { getBackgroundFile, type JsonObject, parseJson } from "./labelDetails";

interface TemplateDetails {
  /** Of the version that holds now. */
  readonly id: string;
  readonly template: JsonObject | null;
  readonly templateVars: JsonObject | null;
  readonly backgroundUri: string | null;
  /** Inches. Null for continuous stock. */
  readonly width: number | null;
  readonly height: number | null;
  readonly requiresAuth: boolean;
  readonly requiresInput: boolean;
  readonly printMargin: Readonly<Record<"top" | "right" | "bottom" | "left", number>>;
  /** The stock that it asks for, in the version that holds now. */
  readonly media: { readonly id: string; readonly name: string | null } | null;
}

interface LabelSize {
  /** In the form that printers have: "2x1". */
  readonly size: string;
  readonly width: number;
  readonly height: number;
  readonly templatesCount: number;
  /** The default printer of this size. */
  readonly printerId: string | null;
}

export class DateCodeTemplateRepository extends BaseRepository<typeof DateCodeTemplate> {
  /**
   * An edited template is a new row, so labels name the `parentId` that all versions share. Older templates have only their
   * own id. Fails if no version holds any more.
   */
  async getLatestDetails(id: string): Promise<TemplateDetails> {
    const [row] = await this.read<RowOf<typeof DateCodeTemplate> & { readonly media: string | null }>(
      `SELECT *, (
         SELECT json_object('id', id, 'name', name) FROM LabelMedia
         WHERE parentId = labelMediaParentId AND active = 1 ORDER BY createTime DESC LIMIT 1
       ) AS media
       FROM DateCodeTemplate
       WHERE active = 1 AND (parentId = ?1 OR id = ?1)
       ORDER BY createTime DESC LIMIT 1`,
      [id],
    );
    if (!row) throw new Error(`There is no label template ${id}`);
    return {
      id: row.id,
      template: parseJson(row.template),
      templateVars: parseJson(row.templateVars),
      backgroundUri: await getBackgroundFile(this.connection, row.backgroundId),
      width: row.width,
      height: row.height,
      requiresAuth: row.requiresAuth === 1,
      requiresInput: row.requiresInput === 1,
      printMargin: {
        top: row.printMarginTop,
        right: row.printMarginRight,
        bottom: row.printMarginBottom,
        left: row.printMarginLeft,
      },
      media: parseJson(row.media) as TemplateDetails["media"],
    };
  }

  /** The sizes that this location's labels have. Continuous stock and plain paper are left out. */
  getSortedLabelSizes(): Promise<LabelSize[]> {
    return this.read(
      `SELECT DateCodeTemplate.width || 'x' || DateCodeTemplate.height AS size,
         DateCodeTemplate.width, DateCodeTemplate.height, COUNT(*) AS templatesCount, Printer.id AS printerId
       FROM DateCodeTemplate
       LEFT JOIN Printer ON Printer.labelSize = DateCodeTemplate.width || 'x' || DateCodeTemplate.height
         AND Printer.active = 1 AND Printer.isDefault = 1
       WHERE DateCodeTemplate.active = 1
         AND DateCodeTemplate.width > 0 AND DateCodeTemplate.height > 0
       GROUP BY DateCodeTemplate.width, DateCodeTemplate.height, Printer.id
       ORDER BY DateCodeTemplate.width, DateCodeTemplate.height`,
    );
  }
}
