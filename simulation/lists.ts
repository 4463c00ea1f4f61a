import { ItemType } from "../app/database/entities";
import type { Chance } from "../app/platform/random/chance";
import type { Answer } from "./device";
import { type Edits, nameEntry } from "./edits";
import { TEMPLATE } from "./location";
import type { Submissions } from "./submissions";
import type { Tablet, World } from "./world";

const OPEN_ITEMS = `SELECT item.id, item.listInstanceId, item.itemTemplateId, template.type FROM ListTemplate
  CROSS JOIN ListInstance list ON list.listId = ListTemplate.id AND list.completionTime IS NULL AND list.active = 1
  CROSS JOIN ItemResult item ON item.listInstanceId = list.id
  JOIN ItemTemplate template ON template.id = item.itemTemplateId AND template.subListTemplateId IS NULL
    AND template.resultFormula IS NULL WHERE ListTemplate.title = ListTemplate.id ORDER BY item.id`;
const MOST_LISTS = 6;

const answersTo = (type: number, count: number): readonly Answer[] => {
  if (type === ItemType.Photo) return [{ photo: `picture ${count}` }];
  // The answer "no" makes a rule ask for a corrective action.
  if (type === ItemType.YesNo) return [{ resultDouble: 0 }, { resultDouble: 1 }, {}];
  return [{ resultText: nameEntry(count) }, { resultDouble: count }, {}];
};

/** Lets people work on checklists, with several devices on the same list. */
export class Lists {
  constructor(
    private readonly world: World,
    private readonly edits: Edits,
    private readonly submissions: Submissions,
  ) {}

  async act(chance: Chance, tablet: Tablet, count: number): Promise<string> {
    const { device } = tablet;
    const items = await this.world.read(tablet, OPEN_ITEMS);
    const lists = new Set(items.map(({ listInstanceId }) => listInstanceId));
    const action = chance.weigh({
      create: lists.size < MOST_LISTS ? 1 : 0,
      answer: items.length > 0 ? 6 : 0,
      assign: items.length > 0 ? 1 : 0,
      submit: lists.size > 2 ? 0.3 : 0,
      change: lists.size > 0 ? 0.3 : 0,
      delete: lists.size > 2 ? 0.2 : 0,
    });
    if (action === "create") {
      await this.edits.watch(tablet, () => device.createList(TEMPLATE));
      return "creates a list";
    }
    const item = chance.pick(items);
    const [id, list] = [String(item.id), String(item.listInstanceId)];
    if (action === "submit") {
      await this.edits.watch(tablet, () => device.submit(list));
      await this.submissions.noteSubmission(tablet, list);
      return `submits ${list.slice(0, 6)}`;
    }
    if (action === "change") {
      await this.edits.watch(tablet, () => device.changeList(list, 1000 + count));
      return `changes when ${list.slice(0, 6)} is due`;
    }
    if (action === "delete") {
      await this.edits.watch(tablet, () => device.deleteList(list));
      return `deletes ${list.slice(0, 6)}`;
    }
    if (action === "assign") {
      const change = chance.pick(["TEMPORARY", "PERMANENT", "REMOVE"]);
      await this.edits.watch(tablet, () => device.assign(id, String(item.itemTemplateId), change));
      return `assigns ${id.slice(0, 6)}: ${change}`;
    }
    const answer = chance.pick(answersTo(Number(item.type), count));
    const isSaved = await this.edits.watch(tablet, () => device.answer(id, answer));
    if (isSaved) await this.submissions.noteAnswer(tablet, id, list);
    return `answers ${id.slice(0, 6)} with ${JSON.stringify(answer)}`;
  }
}
