/*
 * Carries out one random action on one tablet per call: creating, answering, assigning,
 * submitting, deleting or changing the due time of a list. Each call first reads the open items
 * through the world, groups them by list, and picks a list and then an item from what it found.
 * The change goes to the device inside nested watchers, and the submission checks are told about
 * it before or after, depending on the action. The running count goes into the values, so that
 * most answers can be told apart.
 */
import { groupBy } from "../app/core/records/groupBy";
import type { SqlRow } from "../app/database";
import { ItemType } from "../app/database/entities";
import type { Chance } from "../app/platform/random/chance";
import type { Answer } from "./device";
import { type Edits, nameEntry } from "./edits";
import { COOKS } from "./location";
import type { NextLists } from "./nextLists";
import { type Photos, READ_PHOTOS } from "./photos";
import type { Submissions } from "./submissions";
import { CHECKLIST, COLOURS, FOOD, LOG, SHARED } from "./templates";
import type { Tablet, World } from "./world";

/** Reads the items of open lists that people can get to: a list below another one is gone with that. */
const OPEN_ITEMS = `WITH RECURSIVE shown(id) AS (
    SELECT id FROM ListInstance WHERE isTopLevel = 1 AND active = 1
    UNION SELECT list.id FROM shown JOIN ItemResult item ON item.listInstanceId = shown.id
    JOIN ItemResultSubListInstance link ON link.itemResultId = item.id AND link.active = 1
    JOIN ListInstance list ON list.id = link.listInstanceId AND list.active = 1)
  SELECT list.listId, item.id, item.listInstanceId, item.itemTemplateId, template.type, list.isTopLevel,
    EXISTS (SELECT 1 FROM ItemResultSubListInstance link
      WHERE link.listInstanceId = list.id AND link.ruleActionId IS NOT NULL) AS isRaised,
    (SELECT count(*) FROM ItemResult WHERE listInstanceId = list.id) =
      (SELECT count(*) FROM AdHocItemTemplate WHERE listTemplateId = list.listId) AS isWhole
  FROM ListTemplate CROSS JOIN ListInstance list ON list.listId = ListTemplate.id
    AND list.completionTime IS NULL AND list.id IN (SELECT id FROM shown)
  CROSS JOIN ItemResult item ON item.listInstanceId = list.id AND item.isDisplayed = 1
  JOIN ItemTemplate template ON template.id = item.itemTemplateId AND template.resultFormula IS NULL
    AND template.itemTemplateAutoCompleteConditionId IS NULL
  WHERE ListTemplate.title = ListTemplate.id ORDER BY item.itemTemplateId, item.id`;
/**
 * Counts top-level lists only. From five on, none is added; below that, a new one is made now and
 * then.
 */
const MOST_LISTS = 5;
/** The chance that somebody works at the checklist with few items. */
const AT_SHARED = 0.4;
/** The chance that somebody corrects their tap at once. */
const CORRECTED = 0.15;

/**
 * Gives the answers to pick from, where an entry that stands several times is picked more often.
 * With two photos present, a photo item has seven entries: three new pictures, two deletions, a
 * mark and a clearing.
 */
const answersTo = ({ listId, type }: SqlRow, photos: readonly string[], count: number): readonly Answer[] => {
  const mark = { isMarkedNA: true };
  // Clearing a section that has no mark clears everything in it, so that is rare.
  if (type === ItemType.SubList) return [mark, mark, mark, {}];
  // The empty answer clears the item.
  const all = [mark, {}];
  if (type === ItemType.Photo) {
    const photo = { photo: `picture ${count}` };
    return [photo, photo, photo, ...photos.map((deletedPhoto) => ({ deletedPhoto })), ...all];
  }
  // The item's type decides before its list does, so the shared list's equal answers apply only to
  // the types that are not handled above.
  if (type === ItemType.MultipleChoice)
    return [...COLOURS.map((colour) => ({ options: [colour] })), { options: COLOURS }, ...all];
  // Several people give the same answer.
  if (listId === SHARED) return [{ resultDouble: 1 }, { resultDouble: 1 }, ...all];
  if (type === ItemType.YesNo) return [{ resultDouble: 0 }, { resultDouble: 1 }, ...all];
  // Too warm, or as it should be. Each temperature is another one.
  if (type === ItemType.Measurement)
    return [{ resultDouble: 50 + count / 100 }, { resultDouble: 35 + count / 100 }, ...all];
  // Remaining types get a text or a number, both made from the count.
  return [{ resultText: nameEntry(count) }, { resultDouble: count }, ...all];
};

/** Lets people work on checklists and their corrective actions, with several devices on the same list. */
export class Lists {
  constructor(
    private readonly world: World,
    private readonly edits: Edits,
    private readonly submissions: Submissions,
    private readonly nextLists: NextLists,
    private readonly photos: Photos,
  ) {}

  /**
   * Gives a phrase that tells what was done.
   */
  async act(chance: Chance, tablet: Tablet, count: number): Promise<string> {
    const { device } = tablet;
    // Before that, people see no lists.
    if (!device.isReady) return "waits for its lists";
    // Only lists with at least one shown item appear here, so no group is empty. The items keep
    // the order of the query, by template and then by id.
    const lists = groupBy(await this.world.read(tablet, OPEN_ITEMS), (item) => String(item.listInstanceId));
    // Whether a list is top-level is the same for all its items, so the first one is enough.
    const topLists = [...lists.values()].filter(([item]) => item?.isTopLevel === 1).length;
    // With no open list there is nothing to pick below, so one must be created first.
    if (lists.size === 0 || (topLists < MOST_LISTS && chance.happens(0.1))) {
      await this.watch(tablet, () => device.createList(chance.pick([CHECKLIST, FOOD, LOG, SHARED])));
      return "creates a list";
    }
    const shared = [...lists.values()].filter(([item]) => item?.listId === SHARED);
    // The list is picked before the item, so a short list gets as much attention as a long one.
    const items = chance.pick(shared.length > 0 && chance.happens(AT_SHARED) ? shared : [...lists.values()]);
    const item = chance.pick(items);
    const [id, list] = [String(item.id), String(item.listInstanceId)];
    // Corrective actions are submitted readily. A top-level list is submitted only while the
    // tablet has another one open.
    const submit = item.isTopLevel === 0 ? 2 : topLists > 1 ? 0.3 : 0;
    // These are weights, not probabilities. For a whole top-level list that no rule raised, with a
    // second one open, they add up to 8.3, of which answering has 6.
    const action = chance.weigh({
      answer: 6,
      assign: 1.5,
      // The button is there once all items have come.
      submit: item.isWhole ? submit : 0,
      change: 0.3,
      delete: topLists > 1 && !item.isRaised ? 0.2 : 0,
    });
    if (action === "submit") {
      await this.watch(tablet, () => device.submit(list));
      // Comes after the submission has gone through the watchers, since it notes the state that
      // this leaves.
      await this.submissions.noteSubmission(tablet, list);
      return `submits ${list.slice(0, 6)}`;
    }
    if (action === "change") {
      await this.watch(tablet, () => device.changeList(list, 1000 + count));
      return `changes when ${list.slice(0, 6)} is due`;
    }
    if (action === "delete") {
      // The loss watcher is the outer one, so it sees the state before the deletion and after it.
      await this.submissions.watchLoss(tablet, list, () => this.watch(tablet, () => device.deleteList(list)));
      return `deletes ${list.slice(0, 6)}`;
    }
    if (action === "assign") {
      const change = chance.pick(["TEMPORARY", "PERMANENT", "REMOVE"]);
      const person = chance.pick(COOKS);
      // Always the same item of a list, so that several people decide on it.
      const [assigned = item] = items;
      await this.watch(tablet, () =>
        device.assign(String(assigned.id), String(assigned.itemTemplateId), change, person),
      );
      return `assigns ${String(assigned.id).slice(0, 6)}: ${change}`;
    }
    // Photos of this item that an answer can delete. Other items normally have none.
    const photos = (await this.world.read(tablet, READ_PHOTOS, id)).map((photo) => String(photo.id));
    const answers = answersTo(item, photos, count);
    const answer = chance.pick(answers);
    // The second tap can be the same as the first, and the additional empty answer makes a
    // clearing more likely.
    const taps = chance.happens(CORRECTED) ? [answer, chance.pick([{}, ...answers])] : [answer];
    for (const tap of taps) {
      // Nothing runs yet: the functions nest, so that each watcher decides when the tap inside it
      // happens.
      const change = () => this.watch(tablet, () => device.answer(id, tap));
      const give = () =>
        this.submissions.watchLoss(tablet, list, () => this.photos.watch(tablet, id, change));
      // A section has no answer of its own to watch. What its tap cleared in the list is noted
      // afterwards instead.
      if (item.type !== ItemType.SubList) await this.submissions.watchAnswer(tablet, id, list, give);
      else {
        await give();
        await this.submissions.noteCleared(tablet, list);
      }
      // A log submits itself.
      if (await this.submissions.noteSubmission(tablet, list)) break;
    }
    return `answers ${id.slice(0, 6)} with ${taps.map((tap) => JSON.stringify(tap)).join(" and ")}`;
  }

  /**
   * Wraps a change in the two watchers that all actions share, with the edits outside and the next
   * lists inside. The result can be undefined, so callers don't rely on it.
   */
  private watch<Result>(tablet: Tablet, act: () => Promise<Result>): Promise<Result | undefined> {
    return this.edits.watch(tablet, () => this.nextLists.watch(tablet, act));
  }
}
