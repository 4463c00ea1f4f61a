import type { ListTemplate } from "../entities";
import type { RowOf } from "../entities/declare";
import { BaseRepository } from "./BaseRepository";

export class ListTemplateRepository extends BaseRepository<typeof ListTemplate> {
  async findByListInstanceId(listInstanceId: string): Promise<RowOf<typeof ListTemplate> | null> {
    const [row] = await this.read<RowOf<typeof ListTemplate>>(
      `SELECT ListTemplate.* FROM ListInstance
       INNER JOIN ListTemplate ON ListInstance.listId = ListTemplate.id WHERE ListInstance.id = ?`,
      [listInstanceId],
    );
    return row ?? null;
  }
}
