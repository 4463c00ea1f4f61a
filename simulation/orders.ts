/*
 * Takes work orders from creation through filling in to closing or deletion, going by the open
 * orders that the acting tablet has. Creating and closing read the result back from that tablet
 * and remember it, and the final check compares this with what its query gives. Filled-in values
 * go through the shared edits instead, and deletions are not remembered.
 */
import { toGlobalId } from "../app/core/globalId";
import { ItemType } from "../app/database/entities";
import type { Chance } from "../app/platform/random/chance";
import { templateIdOf } from "../server/demo/location";
import { type Edits, nameEntry, type Query } from "./edits";
import type { Tablet, World } from "./world";

const TEMPLATE = templateIdOf({ title: "Building and plumbing" });
const READ_ITEMS = `SELECT item.id, item.listInstanceId, template.type FROM WorkOrderInstance list
  JOIN WorkOrderInstanceProperty item ON item.listInstanceId = list.id
  JOIN ItemTemplate template ON template.id = item.itemTemplateId AND template.type IN (?, ?)
  WHERE list.instanceTitle LIKE 'entry-%' AND list.completionTime IS NULL AND list.active = 1 ORDER BY item.id`;
const READ_ORDER = "SELECT completionTime, active FROM WorkOrderInstance WHERE id = ?";
const MOST_ORDERS = 4;

/** Lets people create work orders, fill them in and close them, online and offline. */
export class WorkOrders {
  /** The times at which each work order was closed, in unix seconds. Several devices may close the same one. */
  private readonly closed = new Map<string, Set<unknown>>();
  private readonly created = new Set<string>();

  constructor(
    private readonly world: World,
    private readonly edits: Edits,
  ) {}

  async act(chance: Chance, tablet: Tablet, count: number): Promise<string> {
    const entry = nameEntry(count);
    const items = await this.world.read(
      tablet,
      READ_ITEMS,
      String(ItemType.FreeResponse),
      String(ItemType.Number),
    );
    // An order brings one row for each item, so the set counts orders: five items of two orders
    // give 2.
    const orders = new Set(items.map(({ listInstanceId }) => listInstanceId));
    // With one open order the weights are 1, 4, 0 and 0: closing and deleting wait for a second
    // one, so that the tablet keeps an order to fill in. Without items only creating has a weight,
    // so the pick below has something to pick from.
    const action = chance.weigh({
      create: orders.size < MOST_ORDERS ? 1 : 0,
      answer: items.length > 0 ? 4 : 0,
      close: orders.size > 1 ? 1 : 0,
      delete: orders.size > 1 ? 0.1 : 0,
    });
    const { device } = tablet;
    if (action === "create") {
      await this.create(tablet, entry);
      return `reports ${entry}`;
    }
    const item = chance.pick(items);
    const orderId = String(item.listInstanceId);
    const id = toGlobalId("WorkOrderInstance", orderId);
    if (action === "close") {
      // The error is dropped because the row read afterwards decides: a closing time is noted if
      // the tablet has one, whether or not the call failed.
      await device.mutate("submitWorkOrderInstance { clientMutationId }", { id }).catch(() => undefined);
      const [order] = await this.world.read(tablet, READ_ORDER, orderId);
      if (order?.completionTime != null)
        this.closed.set(orderId, (this.closed.get(orderId) ?? new Set()).add(order.completionTime));
      return `closes work order ${orderId.slice(0, 6)}`;
    }
    if (action === "delete") {
      const input = { workOrderInstanceIds: [id] };
      await device.mutate("deleteWorkOrderInstances { clientMutationId }", input).catch(() => undefined);
      return `deletes work order ${orderId.slice(0, 6)}`;
    }
    const property = item.type === ItemType.Number ? count : entry;
    const input = {
      id: toGlobalId("WorkOrderInstanceProperty", String(item.id)),
      property: chance.happens(0.9) ? property : null,
    };
    const mutation = "updateWorkOrderInstanceProperty { clientMutationId }";
    await this.edits.watch(tablet, () => device.mutate(mutation, input));
    return `fills ${String(item.id).slice(0, 6)} of work order ${orderId.slice(0, 6)} in with ${property}`;
  }

  findFaults(query: Query): readonly string[] {
    // Only a missing row counts here. An order that is no longer active has still arrived.
    const gone = [...this.created].filter((id) => query(READ_ORDER, id).length === 0);
    return [
      ...gone.map((id) => `Work order ${id} has not arrived`),
      ...[...this.closed].flatMap(([id, times]) => {
        const [order] = query(READ_ORDER, id);
        // With 100 and 105 noted, a completion time of 105 passes and 110 is a fault, as is an
        // order that is missing or inactive.
        if (order?.active === 1 && times.has(order.completionTime)) return [];
        return [`Work order ${id} was closed at ${[...times].join()} and is ${JSON.stringify(order)}`];
      }),
    ];
  }

  private async create(tablet: Tablet, name: string): Promise<void> {
    const input = { workOrderTemplateId: toGlobalId("WorkOrderTemplate", TEMPLATE), name };
    await tablet.device.mutate("createWorkOrderInstance { clientMutationId }", input).catch(() => undefined);
    const sql = "SELECT id FROM WorkOrderInstance WHERE instanceTitle = ?";
    // The name comes from a count that differs for each action, so the title finds just this
    // order. If nothing was stored, no id is noted and none is expected later.
    for (const { id } of await this.world.read(tablet, sql, name)) this.created.add(String(id));
  }
}
