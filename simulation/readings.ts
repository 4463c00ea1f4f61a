import { inspect } from "node:util";
import type { Chance } from "../app/platform/random/chance";
import { templateIdOf } from "../server/demo/location";
import type { Edits } from "./edits";
import type { Tablet, World } from "./world";

const READ_ITEMS = `SELECT item.id, item.resultDouble FROM ItemResult item
  JOIN ListInstance list ON list.id = item.listInstanceId AND list.completionTime IS NULL AND list.listId = ?
  JOIN ItemTemplate template ON template.id = item.itemTemplateId AND template.unit = 'FAHRENHEIT'
  ORDER BY item.sortOrder`;
const LIST = templateIdOf({ title: "Buffet temperatures" });

/**
 * Degrees Celsius of each food. They differ from each other and rise with each round, so that a reading tells its food
 * and round.
 */
const FOODS = [75, -20, 60];
const WARMER_EACH_TIME = 1.3;
const inFahrenheit = (celsius: number): number => (celsius * 9) / 5 + 32;
/** Degrees Fahrenheit by which a probe that has settled may be wrong. */
const TOLERANCE = 1;

// The following times are in milliseconds.
const TICK = 500;
/** How long a person waits before pressing the probe's button, since the probe has to reach the food first. */
const TIME_TO_ARRIVE = 3000;
const LONGEST = 60_000;

/**
 * Moves a thermometer from food to food. Each reading has to be stored at the item of the food in which it was taken.
 */
export class Readings {
  private readonly faults: string[] = [];
  private foods: readonly number[] = FOODS;

  constructor(
    private readonly world: World,
    private readonly edits: Edits,
  ) {}

  async act(chance: Chance, tablet: Tablet): Promise<string> {
    const measured = await this.edits.watch(tablet, () => this.measure(chance, tablet));
    return `measures ${measured} items`;
  }

  findFaults(): readonly string[] {
    return this.faults;
  }

  /** Measures some items and gives how many were recorded. */
  private async measure(chance: Chance, tablet: Tablet): Promise<number> {
    this.foods = this.foods.map((celsius) => celsius + WARMER_EACH_TIME);
    const items = await this.read(tablet);
    const measured = [...items.keys()].slice(chance.below(items.size)).slice(0, FOODS.length);
    const recorded = await this.goThrough(chance, tablet, measured).catch((error: unknown) => {
      this.faults.push(inspect(error));
      return [];
    });
    // A process that ends may have recorded an item without showing it, so nothing can be compared.
    if (tablet.fault?.isEnd) return recorded.length;
    for (const [id, value] of await this.read(tablet)) {
      const times = recorded.filter((at) => measured[at] === id).length;
      const right = inFahrenheit(this.foods[measured.indexOf(id)] ?? NaN);
      // Storage that fails may have written a value although the screen never showed it as recorded.
      const isRight = Math.abs(Number(value) - right) < TOLERANCE || (times === 0 && value === items.get(id));
      if (times > 1 || !isRight)
        this.faults.push(
          `${tablet.name} recorded ${id} ${times} times and has ${String(value)} for ${right}`,
        );
    }
    return recorded.length;
  }

  private async read(tablet: Tablet): Promise<ReadonlyMap<string, unknown>> {
    const rows = await this.world.read(tablet, READ_ITEMS, LIST);
    return new Map(rows.map(({ id, resultDouble }) => [String(id), resultDouble]));
  }

  private async goThrough(chance: Chance, tablet: Tablet, itemIds: readonly string[]) {
    const { world } = this;
    const probe = chance.pick(world.server.probes.filter(({ model }) => model.measures === "temperature"));
    const { layNear, ...measuring } = tablet.device.measure(itemIds);
    let takeAway = layNear(probe);
    let isLost = false;
    let held: number | undefined;
    let moved = 0;
    for (let time = 0; time < LONGEST && measuring.getCurrent() >= 0; time += TICK) {
      const current = measuring.getCurrent();
      if (current !== held && chance.happens(0.3)) {
        probe.set({ surroundings: this.foods[current] ?? null });
        held = current;
        moved = time;
      }
      if (current === held && time - moved > TIME_TO_ARRIVE && chance.happens(0.05)) probe.press();
      // Only in its own food: in the previous one a jump would look like the way to the next.
      if (current === held && chance.happens(0.02)) probe.jump();
      if (chance.happens(isLost ? 0.2 : 0.01)) {
        if (isLost) takeAway = layNear(probe);
        else takeAway();
        isLost = !isLost;
      }
      await world.pass(TICK);
    }
    takeAway();
    probe.set({ surroundings: null });
    return measuring.end();
  }
}
