import { ItemType } from "../app/database/entities";
import type { Chance } from "../app/platform/random/chance";
import type { Announcements } from "./announcements";
import type { Answer } from "./device";
import type { Edits } from "./edits";
import type { Labels } from "./labels";
import { TEMPLATE } from "./location";
import type { WorkOrders } from "./orders";
import type { Plans } from "./plans";
import type { Punches } from "./punches";
import type { Readings } from "./readings";
import type { Requests } from "./requests";
import type { Sensors } from "./sensors";
import type { Staff } from "./staff";
import type { Submissions } from "./submissions";
import type { Trades } from "./trades";
import type { Tablet, World } from "./world";

const OPEN_ITEMS = `SELECT item.id, item.listInstanceId, item.itemTemplateId, template.type FROM ListTemplate
  CROSS JOIN ListInstance list ON list.listId = ListTemplate.id AND list.completionTime IS NULL AND list.active = 1
  CROSS JOIN ItemResult item ON item.listInstanceId = list.id
  JOIN ItemTemplate template ON template.id = item.itemTemplateId AND template.subListTemplateId IS NULL
    AND template.resultFormula IS NULL WHERE ListTemplate.title = ListTemplate.id ORDER BY item.id`;
const MOST_LISTS = 6;

/** In one word, since a number that stands alone in a log could be somebody's PIN. */
const nameEntry = (count: number): string => `entry-${count}`;

const answersTo = (type: number, count: number): readonly Answer[] => {
  if (type === ItemType.Photo) return [{ photo: `picture ${count}` }];
  // A no calls for a corrective action.
  if (type === ItemType.YesNo) return [{ resultDouble: 0 }, { resultDouble: 1 }, {}];
  return [{ resultText: nameEntry(count) }, { resultDouble: count }, {}];
};

export interface People {
  readonly world: World;
  readonly edits: Edits;
  readonly submissions: Submissions;
  readonly labels: Labels;
  readonly readings: Readings;
  readonly plans: Plans;
  readonly punches: Punches;
  readonly orders: WorkOrders;
  readonly announcements: Announcements;
  readonly staff: Staff;
  readonly requests: Requests;
  readonly trades: Trades;
  readonly sensors: Sensors;
}

/** One thing that a person does on a device. */
export const enter = async (
  chance: Chance,
  people: People,
  tablet: Tablet,
  count: number,
): Promise<string> => {
  const { world, edits, submissions, labels, readings, plans } = people;
  const { device, name } = tablet;
  const items = await world.read(tablet, OPEN_ITEMS);
  const notes = await world.read(tablet, "SELECT id FROM Note WHERE body LIKE 'entry-%' ORDER BY id");
  const lists = new Set(items.map(({ listInstanceId }) => String(listInstanceId)));
  const kind = chance.weigh({
    print: 2,
    newPrinter: 0.3,
    measure: 0.3,
    plan: 0.5,
    clock: 2,
    workOrder: 2,
    announcement: 0.3,
    signIn: 1,
    staff: 0.7,
    trade: 2,
    sensor: 0.5,
    tryAgain: 1,
    printAgain: 0.5,
    newNote: 1,
    note: notes.length > 0 ? 2 : 0,
    newList: lists.size < MOST_LISTS ? 1 : 0,
    comment: notes.length > 0 ? 1 : 0,
    answer: items.length > 0 ? 6 : 0,
    assign: items.length > 0 ? 1 : 0,
    submit: lists.size > 2 ? 0.3 : 0,
    changeList: lists.size > 0 ? 0.3 : 0,
    deleteList: lists.size > 2 ? 0.2 : 0,
  });
  const text = nameEntry(count);
  if (kind === "print") {
    const { model } = chance.pick(world.server.printers);
    await labels.print(tablet, `label-${count}`, model.serial);
    return `${name} prints label ${count} on ${model.name}`;
  }
  if (kind === "printAgain") {
    device.printing.tryAgain();
    return `${name} prints again what was refused`;
  }
  if (kind === "newPrinter") {
    labels.setUpPrinter(chance, tablet, `D8J${193500000 + count}`);
    return `${name} sets up a new printer`;
  }
  if (kind === "plan") return `${name} ${await plans.change(chance, tablet)}`;
  if (kind === "clock") return `${name} ${await people.punches.press(chance, tablet)}`;
  if (kind === "workOrder") return `${name} ${await people.orders.change(chance, tablet, text, count)}`;
  if (kind === "announcement") return `${name} ${await people.announcements.read(chance, tablet)}`;
  if (kind === "signIn") return `${name} ${await people.staff.signIn(chance, tablet)}`;
  if (kind === "staff") {
    const changed = await edits.watch(tablet, () => people.staff.change(chance, tablet, text, count));
    return `${name} ${changed ?? "fails to change somebody"}`;
  }
  if (kind === "trade") return `${name} ${people.trades.change(chance, tablet, text)}`;
  if (kind === "sensor") return `${name} ${people.sensors.change(chance, tablet, text, count)}`;
  if (kind === "tryAgain") {
    people.requests.tryAgain(tablet);
    return `${name} asks the server again`;
  }
  if (kind === "measure") {
    const measured = await edits.watch(tablet, () => readings.measure(chance, tablet));
    return `${name} measures ${measured} items`;
  }
  if (kind === "newNote" || kind === "note") {
    const id = kind === "note" ? String(chance.pick(notes).id) : undefined;
    const written = await edits.watch(tablet, () => device.writeNote(id, text));
    return `${name} writes ${text} into note ${written?.slice(0, 6)}`;
  }
  if (kind === "comment") {
    const id = String(chance.pick(notes).id);
    const flag = chance.pick(["NONE", "FLAGGED", "RESOLVED"]);
    await edits.watch(tablet, () => device.comment(id, text, flag));
    return `${name} comments on note ${id.slice(0, 6)} with ${text}, ${flag}`;
  }
  if (kind === "newList") {
    await edits.watch(tablet, () => device.createList(TEMPLATE));
    return `${name} creates a list`;
  }
  const item = chance.pick(items);
  if (kind === "submit") {
    const list = String(item.listInstanceId);
    await edits.watch(tablet, () => device.submit(list));
    await submissions.noteSubmission(tablet, list);
    return `${name} submits ${list.slice(0, 6)}`;
  }
  if (kind === "changeList") {
    const list = String(item.listInstanceId);
    await edits.watch(tablet, () => device.changeList(list, 1000 + count));
    return `${name} changes when ${list.slice(0, 6)} is due`;
  }
  if (kind === "deleteList") {
    const list = String(item.listInstanceId);
    await edits.watch(tablet, () => device.deleteList(list));
    return `${name} deletes ${list.slice(0, 6)}`;
  }
  if (kind === "assign") {
    const action = chance.pick(["TEMPORARY", "PERMANENT", "REMOVE"]);
    await edits.watch(tablet, () => device.assign(String(item.id), String(item.itemTemplateId), action));
    return `${name} assigns ${String(item.id).slice(0, 6)}: ${action}`;
  }
  const answer = chance.pick(answersTo(Number(item.type), count));
  const isSaved = await edits.watch(tablet, () => device.answer(String(item.id), answer));
  if (isSaved) await submissions.noteAnswer(tablet, String(item.id), String(item.listInstanceId));
  return `${name} answers ${String(item.id).slice(0, 6)} with ${JSON.stringify(answer)}`;
};
