/*
 * Creates, changes and takes back schedules as one fixed person, and keeps for each schedule the
 * times at which lists should appear. A schedule is sent as hours and minutes that repeat, while
 * the memory holds full unix times. The final check merges the times of all schedules and compares
 * those that are due with what each tablet shows.
 */
import { toGlobalId } from "../app/core/globalId";
import { nowInSeconds } from "../app/core/time";
import { DAYS_OF_THE_WEEK, MONTHS, WEEKS_IN_MONTH } from "../app/core/time/calendar";
import type { Chance } from "../app/platform/random/chance";
import { signInPerson } from "../app/testing/signInPerson.node";
import { personIdOf, templateIdOf } from "../server/demo/location";
import type { Tablet, World } from "./world";

const MANAGER = personIdOf("Maria Alvarez");
const TEMPLATE = templateIdOf({ title: "Opening kitchen" });
const MINUTE = 60;
const LATEST = 45;

const inOrder = (times: readonly number[]) => times.toSorted((one, other) => one - other);

const planFor = (times: readonly number[]) => ({
  displayTimes: times.map((time) => {
    const date = new Date(time * 1000);
    return { hour: date.getHours(), minute: date.getMinutes() };
  }),
  daysToRepeat: { daysOfTheWeek: { days: DAYS_OF_THE_WEEK, weeksInMonth: WEEKS_IN_MONTH } },
  monthsToRepeat: MONTHS,
});

/** Plans lists and remembers when each should appear, in unix seconds. */
export class Plans {
  /** Times by schedule. Lists that have appeared stay, even if their schedule is changed or deleted. */
  private readonly planned = new Map<string, readonly number[]>();
  /**
   * These ids also stay in the map above with the times that had passed, since those lists remain
   * due. The set keeps them from being picked again.
   */
  private readonly deleted = new Set<string>();
  private readonly start = nowInSeconds();

  constructor(private readonly world: World) {}

  /** Creates, changes or deletes a schedule. */
  async act(chance: Chance, { connection }: Tablet): Promise<string> {
    const { mutate } = await signInPerson(this.world.server.address, MANAGER, connection);
    const now = nowInSeconds();
    // Undefined stands for a new schedule, so there is a choice even before anything is planned.
    const id = chance.pick([undefined, ...this.planned.keys()].filter((key) => !this.deleted.has(key ?? "")));
    const appeared = (this.planned.get(id ?? "") ?? []).filter((time) => time <= now);
    if (id !== undefined && chance.happens(0.3)) {
      await mutate("deleteListSchedule { listScheduleId }", { id });
      this.deleted.add(id);
      this.planned.set(id, appeared);
      return "takes back a plan";
    }
    // Rounds up to a full minute, as a schedule has no seconds: 125 becomes 180, and 120 stays
    // 120.
    const nextMinute = Math.ceil(now / MINUTE) * MINUTE;
    const times = [0, 0].map(() => nextMinute + chance.below(LATEST) * MINUTE);
    const answer = await (id === undefined
      ? mutate("createListSchedule { listSchedule { id } }", {
          listTemplateId: toGlobalId("ListTemplate", TEMPLATE),
          ...planFor(times),
        })
      : mutate("updateListSchedule { listSchedule { id } }", { listScheduleId: id, ...planFor(times) }));
    // A change drops the old times that are still ahead: of 120 and 300 at second 200, only 120
    // stays beside the new ones.
    this.planned.set((answer.listSchedule as { readonly id: string }).id, [...appeared, ...times]);
    return `plans lists for ${times.map((time) => new Date(time * 1000).toLocaleTimeString()).join(" and ")}`;
  }

  /** Checks that each device shows every list that is due exactly once, and no others of this story. */
  async findFaults(): Promise<readonly string[]> {
    const now = nowInSeconds();
    // Schedules may share a minute, which counts as one due list.
    const due = inOrder([...new Set([...this.planned.values()].flat())].filter((time) => time <= now));
    const faults: string[] = [];
    for (const { name, device } of this.world.tablets) {
      // Duplicates stay in, so a list shown twice gives 180,180 against 180 and is a fault. Lists
      // from before the start were not planned here and are left out.
      const shown = inOrder((await device.readShownLists(TEMPLATE)).filter((time) => time >= this.start));
      if (shown.join() !== due.join())
        faults.push(`${name} shows lists of ${shown.join()} for ${due.join()}`);
    }
    return faults;
  }
}
