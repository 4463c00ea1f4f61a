/*
 * Declares products with the processes they allow and the values printed on their labels, and
 * units. `ProductHasWorkflow` and `ProductVariable` lead to their product through `productId`. All
 * of it only syncs down.
 */
import { entity, int, text } from "./declare";

/**
 * A row without `active` gets 1, but one without `name` or `updateTime` is refused, since these
 * must not be NULL and have no default.
 */
export const Product = entity("Product", {
  sync: "down",
  columns: {
    id: text({ key: true, notNull: true }),
    name: text({ notNull: true }),
    locationId: text(),
    createTime: int(),
    updateTime: int({ notNull: true }),
    active: int({ notNull: true, default: 1 }),
    syncedTime: int(),
  },
});

/** The processes that a product allows. */
export const ProductHasWorkflow = entity("ProductHasWorkflow", {
  sync: "down",
  columns: {
    id: text({ key: true, notNull: true }),
    workflowParentId: text({ notNull: true }),
    productId: text({ index: true }),
    isDefault: int({ notNull: true, default: 0 }),
    updatedByPersonId: text(),
    createTime: int(),
    updateTime: int({ notNull: true }),
    active: int({ notNull: true, default: 1 }),
    syncedTime: int(),
  },
});

/** What labels print about a product, by key. */
export const ProductVariable = entity("ProductVariable", {
  sync: "down",
  indexes: {
    ProductVariable_key_active: ["key", "active"],
    ProductVariable_productId_active_updateTime: ["productId", "active", "updateTime"],
  },
  columns: {
    id: text({ key: true }),
    productId: text({ index: "ProductVariable_productId" }),
    key: text(),
    value: text(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});

/**
 * `active` has no default here, unlike in the other tables of products. A row without it holds
 * NULL, which a filter on `active = 1` leaves out.
 */
export const Unit = entity("Unit", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    name: text(),
    type: int(),
    updateTime: int(),
    dirtyTime: int(),
    isPrefix: int(),
    active: int(),
    createTime: int(),
    syncedTime: int(),
  },
});
