import { groupBy } from "../app/core/records/groupBy";
import { ANSWER, IS_ENTERED, NO_ANSWER, type Query, readHistory } from "./edits";
import type { Tablet, World } from "./world";

/** Reads the lists that were submitted together with a list, each with its submitted answers. */
const READ_SUBMITTED = `WITH RECURSIVE below(id) AS (
    SELECT ?1
    UNION SELECT link.listInstanceId FROM below JOIN ItemResult item ON item.listInstanceId = below.id
    JOIN ItemResultSubListInstance link ON link.itemResultId = item.id)
  SELECT list.id AS listId, list.completionTime, item.id, ${ANSWER} AS answer
  FROM ListInstance top JOIN below JOIN ListInstance list ON list.id = below.id
    AND list.completionTime = top.completionTime
  LEFT JOIN ItemResult item ON item.listInstanceId = list.id AND item.swept = 1 AND item.${IS_ENTERED}
  WHERE top.id = ?1`;
const READ_LIST = "SELECT completionTime, active FROM ListInstance WHERE id = ?";
/** Reads whether the list at the top is deleted. A list below it may be gone for other reasons. */
const READ_DELETED = `SELECT 1 FROM ListInstance list JOIN ListInstance top ON top.id = list.rootListInstanceId
  WHERE list.id = ? AND list.active = 0 AND top.active = 0`;

interface LateAnswer {
  readonly tablet: Tablet;
  readonly itemId: string;
  readonly listId: string;
  readonly answer: string;
}

/**
 * Checks that submitted lists don't change any more, that answers that come too late for them are kept in the history,
 * and that people hear of those, as of answers to deleted lists.
 */
export class Submissions {
  /** Answers by list and time. Several devices may submit the same list in the same second. */
  private readonly submitted = new Map<string, Map<string, string>[]>();
  private readonly late = new Map<string, LateAnswer>();

  constructor(private readonly world: World) {}

  /** Notes a list as this device submitted it. If others submit it too, it has to end as one of them had it. */
  async noteSubmission(tablet: Tablet, listId: string): Promise<void> {
    const rows = await this.world.read(tablet, READ_SUBMITTED, listId);
    const keyOf = (row: (typeof rows)[number]) => `${String(row.listId)}/${String(row.completionTime)}`;
    for (const [key, own] of groupBy(rows, keyOf)) {
      const items = own.filter(({ id }) => id !== null);
      const answers = new Map(items.map(({ id, answer }) => [String(id), String(answer)]));
      this.submitted.set(key, [...(this.submitted.get(key) ?? []), answers]);
    }
  }

  /** Notes an answer if it comes too late, which is so when the server already has its list as submitted or deleted. */
  async noteAnswer(tablet: Tablet, itemId: string, listId: string): Promise<void> {
    const database = this.world.server.database();
    const [list] = database.query(READ_LIST, listId);
    if (list?.completionTime == null && database.query(READ_DELETED, listId).length === 0) return;
    const [item] = await this.world.read(
      tablet,
      `SELECT ${ANSWER} AS answer FROM ItemResult WHERE id = ?`,
      itemId,
    );
    this.late.set(`${tablet.name}/${itemId}`, { tablet, itemId, listId, answer: String(item?.answer) });
  }

  findFaults(query: Query): readonly string[] {
    const faults: string[] = [];
    const standing = (itemId: string) =>
      query(`SELECT ${ANSWER} AS answer FROM ItemResult WHERE id = ?`, itemId)[0]?.answer;
    const lists = new Set([...this.submitted.keys()].map((key) => key.split("/")[0] ?? ""));
    for (const listId of lists) {
      const [list] = query(READ_LIST, listId);
      const time = list?.completionTime;
      if (list?.active !== 1) faults.push(`List ${listId} was submitted and is gone`);
      const submissions = this.submitted.get(`${listId}/${String(time)}`);
      if (!submissions) faults.push(`List ${listId} was submitted and has the time ${String(time)}`);
      const wrong = (submissions ?? []).map((answers) =>
        [...answers].flatMap(([itemId, answer]) =>
          standing(itemId) === answer
            ? []
            : [`Item ${itemId} was submitted with ${answer} and has ${String(standing(itemId))}`],
        ),
      );
      if (wrong.every((found) => found.length > 0)) faults.push(...wrong.flat());
    }
    for (const { tablet, itemId, listId, answer } of this.late.values()) {
      const isDeleted = query(READ_DELETED, listId).length > 0;
      if (answer === NO_ANSWER || (!isDeleted && answer === standing(itemId))) continue;
      if (!isDeleted && !readHistory(query, itemId).includes(answer))
        faults.push(`The late answer ${answer} of ${tablet.name} to ${itemId} is in no history`);
      const notices = [...tablet.notices, ...tablet.device.notices];
      if (!notices.some((id) => id.startsWith("ANSWER_") && id.includes(listId)))
        faults.push(`Nobody on ${tablet.name} heard that an answer to ${itemId} came too late`);
    }
    return faults;
  }
}
