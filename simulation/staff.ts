/*
 * Each step either changes who is signed in on a tablet or changes the staff through a mutation on
 * that device. Both choose from the tablet's own database, so a person whom another tablet has
 * renamed or removed can still turn up there. Added people are recognized by their first name,
 * which renaming keeps in the same form.
 */
import { toGlobalId } from "../app/core/globalId";
import type { Chance } from "../app/platform/random/chance";
import { roleIdOf } from "../server/demo/location";
import { type Edits, nameEntry } from "./edits";
import { COOKS } from "./location";
import type { Tablet, World } from "./world";

/** PINs have eight digits, so that they can be searched for in logs without being part of an id there. */
const FIRST_PIN = 73_518_264;
const NEW_PEOPLE = "SELECT id FROM Person WHERE active = 1 AND firstName LIKE 'entry-%' ORDER BY id";

/** Adds and removes people, and signs them in on tablets that may not know it yet. */
export class Staff {
  constructor(
    private readonly world: World,
    private readonly edits: Edits,
  ) {}

  async act(chance: Chance, tablet: Tablet, count: number): Promise<string> {
    if (chance.happens(0.6)) return this.signIn(chance, tablet);
    const changed = await this.edits.watch(tablet, () => this.change(chance, tablet, count));
    // No result from the watched change is told as a failure.
    return changed ?? "fails to change somebody";
  }

  private async signIn(chance: Chance, tablet: Tablet): Promise<string> {
    const { device } = tablet;
    // With the 0.6 above, 18% of all steps sign out and 42% sign somebody in.
    if (chance.happens(0.3)) {
      device.session.signOut();
      return "has nobody signed in";
    }
    const people = await this.world.read(tablet, NEW_PEOPLE);
    const person = chance.pick([...COOKS, ...people.map(({ id }) => String(id))]);
    device.session.signIn(person);
    return `has ${person.slice(0, 2)} signed in`;
  }

  /** Adds, renames or removes a person. */
  private async change(chance: Chance, tablet: Tablet, count: number): Promise<string> {
    const entry = nameEntry(count);
    const people = await this.world.read(tablet, NEW_PEOPLE);
    // Without new people, the last two weights are 0, so that nobody is picked from an empty list
    // below. Otherwise adding has 1 of 2.7, about 37%.
    const action = chance.weigh({ add: 1, rename: people.length && 1, end: people.length && 0.7 });
    const { device } = tablet;
    if (action === "add") {
      const pin = String(FIRST_PIN + count);
      // Noted before the mutation, so that the PIN is known even if adding the person fails. Step
      // 12 gives 73518276.
      this.world.logs.secrets.add(pin);
      const roleIds = [{ roleId: toGlobalId("Role", roleIdOf("Kitchen")) }];
      const input = { firstName: entry, lastName: "New", pin, roleIds };
      await device.mutate("createPerson { clientMutationId }", input);
      return `adds ${entry}`;
    }
    const person = String(chance.pick(people).id);
    const id = toGlobalId("Person", person);
    if (action === "rename") {
      await device.mutate("updatePerson { clientMutationId }", { id, firstName: entry });
      return `calls ${person.slice(0, 6)} ${entry}`;
    }
    // The person's row stays and only becomes inactive, which takes it out of NEW_PEOPLE once a
    // tablet has the change.
    await device.mutate("updatePerson { clientMutationId }", { id, isActive: false });
    return `says that ${person.slice(0, 6)} has left`;
  }
}
