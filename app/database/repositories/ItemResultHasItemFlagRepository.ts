import { idOf } from "../../core/uuid";
import { ItemFlag, type ItemResultHasItemFlag } from "../entities";
import { BaseRepository } from "./BaseRepository";
import { type FlagTemplate, ItemFlagRepository, type RaisedFlag } from "./ItemFlagRepository";

export interface ActiveResultFlag {
  readonly id: string;
  readonly conditionStatus: number | null;
  readonly itemFlag: RaisedFlag;
}

export class ItemResultHasItemFlagRepository extends BaseRepository<typeof ItemResultHasItemFlag> {
  /** Sets the flags of an item as its new answer raises them. A flag that was there before gets its old row back. */
  async updateAndGetActiveResultFlags(
    template: FlagTemplate,
    value: number | null,
    itemResultId: string,
    locationId: string,
    updateTime: number,
  ): Promise<ActiveResultFlag[]> {
    const flags = new ItemFlagRepository(this.connection, ItemFlag);
    const raised = await flags.getItemFlags([{ itemResultId, template, value }]);
    const rows = await this.find({ where: { itemResultId } });
    const flagOfRow = new Map<string, RaisedFlag>();
    const active: ActiveResultFlag[] = [];

    for (const [at, itemFlag] of raised.entries()) {
      const { conditionStatus } = itemFlag;
      const known = rows.find((row) => row.itemFlagId === itemFlag.id && !flagOfRow.has(row.id));
      if (known) {
        flagOfRow.set(known.id, itemFlag);
        continue;
      }
      // Another device may give the same answer, and the flag is to count once. Two conditions can raise the same one.
      const earlier = raised.slice(0, at).filter((other) => other.id === itemFlag.id);
      const id = idOf(itemResultId, "flag", itemFlag.id, earlier.length);
      this.takeUp({
        id,
        itemResultId,
        itemFlagId: itemFlag.id,
        active: 1,
        createTime: updateTime,
        updateTime,
        locationId,
        conditionStatus,
      });
      active.push({ id, conditionStatus, itemFlag });
    }
    for (const { id } of rows) {
      const itemFlag = flagOfRow.get(id);
      if (!itemFlag) {
        this.update({ id, updateTime, active: 0 });
        continue;
      }
      const { conditionStatus } = itemFlag;
      this.update({ id, updateTime, active: 1, conditionStatus });
      active.push({ id, conditionStatus, itemFlag });
    }
    return active;
  }
}
