import type { LabelMedia } from "../entities";
import type { RowOf } from "../entities/declare";
import { BaseRepository } from "./BaseRepository";

export type LabelMediaConfig = Pick<
  RowOf<typeof LabelMedia>,
  "name" | "width" | "height" | "printSpeed" | "printDarkness" | "separation"
> & {
  readonly id: string | null;
  /** 1 for a size that some template has, but no stored stock. */
  readonly virtual: 0 | 1;
  readonly labelCount: number;
};

const STOCKS = `SELECT name, id, 0 AS virtual, width, height, printSpeed, printDarkness, separation, 0 AS labelCount
  FROM LabelMedia WHERE active = 1`;

export class LabelMediaRepository extends BaseRepository<typeof LabelMedia> {
  getStocks(): Promise<LabelMediaConfig[]> {
    return this.read(STOCKS);
  }

  /** What printers can be loaded with: the stored stocks, followed by one for each further size of the templates. */
  getConfigs(): Promise<LabelMediaConfig[]> {
    return this.read(
      `${STOCKS}
       UNION ALL
       SELECT CASE WHEN height IS NULL THEN CAST(width AS TEXT) ELSE width || 'x' || height END,
         NULL, 1, width, height, NULL, NULL, NULL, COUNT(DateCode.id)
       FROM DateCodeTemplate
       LEFT JOIN DateCode ON DateCode.parentTemplateId = DateCodeTemplate.parentId AND DateCode.active = 1
       WHERE DateCodeTemplate.active = 1 GROUP BY width, height`,
    );
  }
}
