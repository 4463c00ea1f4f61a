/*
 * Declares rules in three parts: the rule, what it applies to and what it does. Both other tables
 * lead to the rule through an indexed `ruleId`, so one rule can have several targets and several
 * actions.
 */
import { entity, int, text } from "./declare";

/** Stored in `RuleAction.type`. */
export const RuleActionType = { CorrectiveAction: 0, ConditionalDisplay: 1, ProbeSoundAlerts: 2 } as const;

/**
 * Carries little more than a name; `active` has no default.
 */
export const Rule = entity("Rule", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    syncedTime: int(),
    dirtyTime: int(),
    name: text(),
    createTime: int(),
    updateTime: int(),
    active: int(),
  },
});

/** What a rule applies to. `entityType` 0: all versions of the item template whose `parentId` is `entityId`. */
export const RuleHasEntity = entity("RuleHasEntity", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    syncedTime: int(),
    dirtyTime: int(),
    ruleId: text({ notNull: true, index: true }),
    entityType: int(),
    entityId: text({ index: true }),
    createTime: int(),
    updateTime: int(),
    active: int(),
  },
});

/**
 * `type` holds a number of `RuleActionType`, such as 1 for `ConditionalDisplay`. `variables` can
 * be NULL, so check before parsing.
 */
export const RuleAction = entity("RuleAction", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    ruleId: text({ index: true }),
    type: int(),
    /** JSON. */
    variables: text(),
    required: int(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});
