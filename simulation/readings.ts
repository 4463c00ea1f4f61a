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

/** Degrees Celsius. No food is as warm as another, nor as the same one before. */
const FOODS = [75, -20, 60];
const WARMER_EACH_TIME = 1.3;
const inFahrenheit = (celsius: number): number => (celsius * 9) / 5 + 32;
/** Degrees Fahrenheit by which a probe that has settled may be wrong. */
const TOLERANCE = 1;

// Milliseconds.
const TICK = 500;
/** Nobody presses the button of a probe that is still in the air. */
const TIME_TO_ARRIVE = 3000;
const LONGEST = 60_000;

/** Goes from food to food with a thermometer. What it records has to stand at the item in whose food it was. */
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

  /** Gives how many items were recorded. */
  private async measure(chance: Chance, tablet: Tablet): Promise<number> {
    this.foods = this.foods.map((celsius) => celsius + WARMER_EACH_TIME);
    const items = await this.read(tablet);
    const measured = [...items.keys()].slice(chance.below(items.size)).slice(0, FOODS.length);
    const recorded = await this.goThrough(chance, tablet, measured).catch((error: unknown) => {
      this.faults.push(inspect(error));
      return [];
    });
    // Nobody saw what was recorded last when the process ended.
    if (tablet.fault?.isEnd) return recorded.length;
    for (const [id, value] of await this.read(tablet)) {
      const times = recorded.filter((at) => measured[at] === id).length;
      const right = inFahrenheit(this.foods[measured.indexOf(id)] ?? NaN);
      // Storage that fails may have written what nobody was told to be recorded.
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
      // While it is still in the last food, that would look like the way into the next one.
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
