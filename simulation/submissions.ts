import { isDeepStrictEqual } from "node:util";
import { groupBy } from "../app/core/records/groupBy";
import { isCarriedMarkSql } from "../app/listEngine/itemsBelow";
import { answerOf, IS_ENTERED, NO_ANSWER, type Query, readHistory } from "./edits";
import { CHECKLIST, SHARED } from "./templates";
import type { Tablet, World } from "./world";

/** An answer with its person and time, since several people may answer the same. */
const givenAs = (item: string): string =>
  `json_array(${answerOf(item)}, ${item}.completionTime, ${item}.personId)`;

/**
 * Reads the lists that were submitted together with a list, each with its submitted answers. Choices of another tablet's
 * answer may still be on their way.
 */
const READ_SUBMITTED = `WITH RECURSIVE below(id) AS (
    SELECT ?1
    UNION SELECT link.listInstanceId FROM below JOIN ItemResult item ON item.listInstanceId = below.id
    JOIN ItemResultSubListInstance link ON link.itemResultId = item.id)
  SELECT list.id AS listId, list.completionTime, item.id, ${answerOf("item")} AS answer,
    ${isCarriedMarkSql("item")} AS isLeftOpen
  FROM ListInstance top JOIN below JOIN ListInstance list ON list.id = below.id
    AND list.completionTime = top.completionTime
  LEFT JOIN ItemResult item ON item.listInstanceId = list.id AND item.swept = 1 AND item.${IS_ENTERED}
    AND (item.completionTime IS NULL OR ${answerOf("item")} <> '${NO_ANSWER}')
  WHERE top.id = ?1`;
const READ_ITEM = `SELECT ${answerOf("ItemResult")} AS answer, ${givenAs("ItemResult")} AS given, updateTime
  FROM ItemResult WHERE id = ?`;
const READ_LIST = "SELECT completionTime, active FROM ListInstance WHERE id = ?";
/** Reads an item that was open when its list was submitted. Nothing follows from answers to these lists. */
const READ_LEFT_OPEN = `SELECT list.completionTime FROM ItemResult item JOIN ListInstance list ON list.id = item.listInstanceId
  WHERE item.id = ? AND list.completionTime IS NOT NULL AND list.listId IN ('${CHECKLIST}', '${SHARED}')
    AND (item.completionTime IS NULL OR ${isCarriedMarkSql("item")})`;
/** Reads whether a list is gone, or one above it. */
const READ_GONE = `WITH RECURSIVE above(id) AS (
    SELECT ?
    UNION SELECT item.listInstanceId FROM above JOIN ItemResultSubListInstance link ON link.listInstanceId = above.id
    JOIN ItemResult item ON item.id = link.itemResultId)
  SELECT 1 FROM above JOIN ListInstance list ON list.id = above.id AND list.active = 0`;
/** Reads the answers in a list and below it, each with its version, that of its list, and whether that is gone. */
const READ_ANSWERS = `WITH RECURSIVE below(id, isGone) AS (
    SELECT id, active = 0 FROM ListInstance WHERE id = ?
    UNION SELECT list.id, below.isGone OR link.active = 0 OR list.active = 0
    FROM below JOIN ItemResult item ON item.listInstanceId = below.id
    JOIN ItemResultSubListInstance link ON link.itemResultId = item.id
    JOIN ListInstance list ON list.id = link.listInstanceId)
  SELECT item.id, ${answerOf("item")} AS answer, ${givenAs("item")} AS given, item.syncedTime, list.id AS listId, list.syncedTime AS listTime, below.isGone
  FROM below JOIN ListInstance list ON list.id = below.id JOIN ItemResult item ON item.listInstanceId = list.id`;

/** Whether an answer still is what was submitted, apart from choices that were on their way from another tablet. */
const isAsSubmitted = (submitted: string, standing: string): boolean => {
  const read = (answer: string) => {
    const values = JSON.parse(answer) as readonly unknown[];
    return {
      others: values.slice(0, -1),
      chosen: values.at(-1) === null ? [] : String(values.at(-1)).split(","),
    };
  };
  const [before, now] = [read(submitted), read(standing)];
  return (
    submitted === standing ||
    (before.chosen.length > 0 &&
      isDeepStrictEqual(before.others, now.others) &&
      before.chosen.every((option) => now.chosen.includes(option)))
  );
};

/** Reads whether the server will tell of an answer when the tablet sends something next. */
const READ_WAITING_NOTICE = `SELECT 1 FROM ReceivedRow
  WHERE tableName = 'Untold' AND startedFrom = 0 AND deviceId = ? AND itemId = ?`;

interface GivenAnswer {
  readonly tablet: Tablet;
  readonly itemId: string;
  readonly listId: string;
  readonly answer: string;
  readonly given: string;
  readonly updateTime: number;
  /** Whether the server already had its list as submitted or gone. */
  readonly isLate: boolean;
}

/**
 * Checks that submitted lists don't change any more, that answers that come too late for them are kept in the history,
 * and that people hear of those, as of answers to lists that others have deleted or taken back.
 */
export class Submissions {
  /** Answers by list and time. Several devices may submit the same list in the same second. */
  private readonly submitted = new Map<string, Map<string, string>[]>();
  /** Items that were submitted without an answer. They can still get one that was given before. */
  private readonly leftOpen = new Set<string>();
  /** The latest by tablet and item. */
  private readonly given = new Map<string, GivenAnswer>();
  /** Answers that a tablet had when somebody there deleted their list, or changed the answer that had called for it. */
  private readonly known = new Set<string>();

  constructor(private readonly world: World) {}

  /**
   * Notes a list as this device submitted it, if it did. If others submit it too, it has to end as one of them had it.
   */
  async noteSubmission(tablet: Tablet, listId: string): Promise<boolean> {
    const rows = await this.world.read(tablet, READ_SUBMITTED, listId);
    const keyOf = (row: (typeof rows)[number]) => `${String(row.listId)}/${String(row.completionTime)}`;
    for (const [key, own] of groupBy(rows, keyOf)) {
      const items = own.filter(({ id }) => id !== null);
      const answers = new Map(items.map(({ id, answer }) => [String(id), String(answer)]));
      this.submitted.set(key, [...(this.submitted.get(key) ?? []), answers]);
      for (const { id, isLeftOpen } of items) if (isLeftOpen === 1) this.leftOpen.add(String(id));
    }
    return rows.length > 0;
  }

  /** Notes which answers go with what somebody does, who has them in view. */
  async watchLoss<Result>(tablet: Tablet, listId: string, act: () => Promise<Result>): Promise<Result> {
    const readStanding = async () =>
      (await this.world.read(tablet, READ_ANSWERS, listId)).filter(({ isGone }) => isGone === 0);
    const before = await readStanding();
    const result = await act();
    const left = new Set((await readStanding()).map(({ id }) => id));
    const lost = before.filter(({ id }) => !left.has(id));
    // A live line brings the answers before a later version of their list. Only here do single messages get lost.
    const versions = new Map(lost.map((row) => [String(row.listId), Number(row.listTime)]));
    const brought = [...versions].flatMap(([id, time]) =>
      this.world.server
        .database()
        .query(READ_ANSWERS, id)
        .filter(({ syncedTime }) => Number(syncedTime) <= time),
    );
    for (const { id, given } of [...lost, ...brought]) this.known.add(`${String(id)}/${String(given)}`);
    return result;
  }

  /** Notes which answers went when somebody took the mark of a section back. */
  async noteCleared(tablet: Tablet, listId: string): Promise<void> {
    for (const { id, answer } of await this.world.read(tablet, READ_ANSWERS, listId)) {
      const key = `${tablet.name}/${String(id)}`;
      const given = this.given.get(key);
      if (given && answer === NO_ANSWER) this.given.set(key, { ...given, answer });
    }
  }

  /** Notes the answer that a tap leaves on a tablet. It counts even if storage has failed after it was written. */
  async watchAnswer(
    tablet: Tablet,
    itemId: string,
    listId: string,
    give: () => Promise<unknown>,
  ): Promise<void> {
    const [before] = await this.world.read(tablet, READ_ITEM, itemId);
    await give();
    const [item] = await this.world.read(tablet, READ_ITEM, itemId);
    if (isDeepStrictEqual(item, before)) return;
    const database = this.world.server.database();
    const [list] = database.query(READ_LIST, listId);
    const isLate = list?.completionTime != null || database.query(READ_GONE, listId).length > 0;
    this.given.set(`${tablet.name}/${itemId}`, {
      tablet,
      itemId,
      listId,
      answer: String(item?.answer),
      given: String(item?.given),
      updateTime: Number(item?.updateTime),
      isLate,
    });
  }

  findFaults(query: Query): readonly string[] {
    const faults: string[] = [];
    const standing = (itemId: string) => query(READ_ITEM, itemId)[0];
    const lists = new Set([...this.submitted.keys()].map((key) => key.split("/")[0] ?? ""));
    for (const listId of lists) {
      const [list] = query(READ_LIST, listId);
      const time = list?.completionTime;
      if (list?.active !== 1) faults.push(`List ${listId} was submitted and is gone`);
      const submissions = this.submitted.get(`${listId}/${String(time)}`);
      if (!submissions) faults.push(`List ${listId} was submitted and has the time ${String(time)}`);
      const wrong = (submissions ?? []).map((answers) =>
        [...answers].flatMap(([itemId, answer]) =>
          isAsSubmitted(answer, String(standing(itemId)?.answer)) ||
          (this.leftOpen.has(itemId) && Number(standing(itemId)?.updateTime) <= Number(time))
            ? []
            : [`Item ${itemId} was submitted with ${answer} and has ${String(standing(itemId)?.answer)}`],
        ),
      );
      if (wrong.every((found) => found.length > 0)) faults.push(...wrong.flat());
    }
    for (const { tablet, itemId, listId, answer, given, isLate } of this.given.values()) {
      if (answer === NO_ANSWER) continue;
      const isGone = query(READ_GONE, listId).length > 0;
      const current = standing(itemId);
      const isMissed = isGone
        ? (isLate || given === current?.given) && !this.known.has(`${itemId}/${given}`)
        : isLate && answer !== current?.answer && query(READ_LIST, listId)[0]?.completionTime != null;
      if (!isMissed) continue;
      if (!isGone && !readHistory(query, itemId).includes(answer))
        faults.push(`The late answer ${answer} of ${tablet.name} to ${itemId} is in no history`);
      const { deviceId } = tablet.connection.credentials;
      const isTold =
        readNotices(tablet).some((id) => id.startsWith("ANSWER_") && id.includes(listId)) ||
        query(READ_WAITING_NOTICE, deviceId, itemId).length > 0;
      if (!isTold) faults.push(`Nobody on ${tablet.name} heard that an answer to ${itemId} came too late`);
    }
    return [
      ...faults,
      ...this.findOverlooked(query),
      ...this.world.tablets.flatMap((tablet) => this.findWrongNotices(query, tablet)),
    ];
  }

  /** Finds items without an answer though people gave some before the list was submitted, and none since. */
  private findOverlooked(query: Query): readonly string[] {
    return [...groupBy([...this.given.values()], ({ itemId }) => itemId)].flatMap(([itemId, given]) => {
      const [list] = query(READ_LEFT_OPEN, itemId);
      const isOverlooked = given.every(
        ({ answer, updateTime }) => answer !== NO_ANSWER && updateTime <= Number(list?.completionTime),
      );
      return isOverlooked
        ? [`Item ${itemId} lacks ${String(given[0]?.answer)}, which was submitted without`]
        : [];
    });
  }

  /** Finds lists of which people read that their answers don't count, though they gave none there. */
  private findWrongNotices(query: Query, tablet: Tablet): readonly string[] {
    const answered = new Set(
      [...this.given.values()].filter((given) => given.tablet === tablet).map(({ listId }) => listId),
    );
    return readNotices(tablet).flatMap((notice) => {
      const [reason = "", listId = ""] = notice.split(":");
      return reason.startsWith("ANSWER_") && !answered.has(listId) && query(READ_LIST, listId).length > 0
        ? [`Somebody on ${tablet.name} reads ${reason} for ${listId} without an answer`]
        : [];
    });
  }
}

const readNotices = ({ notices, device }: Tablet): readonly string[] => [...notices, ...device.notices];
