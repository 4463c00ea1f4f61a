/*
 * Answers the queries for work orders and carries out two mutations: changing a value and
 * recording an e-mail. A change of a value runs through its checks before it writes anything. Then
 * the earlier value goes into the history, the rows of several choices are adjusted, and the
 * property itself is changed last. E-mails are kept as records and hold plain ids, so global ids
 * from a request are parsed before they are compared.
 */
import { GraphQLError } from "graphql";
import { getId } from "../../app/core/globalId";
import {
  ItemAudit,
  ItemResultValue,
  WorkOrderInstance,
  WorkOrderInstanceProperty,
} from "../../app/database/entities";
import { parseGlobalId } from "../../app/graphql/execution/ids";
import { sql } from "../../app/graphql/execution/sql";
import {
  checkValue,
  getResultKeyByType,
  isNothing,
  type PropertyKind,
} from "../../app/graphql/mutations/propertyValue";
import type { UpdateWorkOrderInstancePropertyInput } from "../../app/graphql/schema/inputs";
import { randomId } from "../connection/secrets";
import { readRecords, writeRecord } from "../data/records";
import { addRow, changeRow, requireRow } from "./changes";
import { connection, pageOf } from "./connections";
import { type Answers, type LocatedRow, nowIn, type ServerContext } from "./context";
import { requirePerson } from "./rights";

/**
 * Writing and reading have to use the same kind of record, or sent e-mails would not be found.
 */
const EMAIL = "InstanceManualEmail";

interface ManualEmail {
  readonly id: string;
  readonly instanceId: string;
  readonly emailAddresses: readonly string[];
  readonly createTimestamp: number;
  readonly personId: string;
}

/** Puts the property's value into its history, before a new one takes its place. */
function keepEarlierValue(context: ServerContext, property: LocatedRow, auditComment: string | null): void {
  // These tell who gave the earlier value and when. Who replaces it is stored apart from them, as
  // auditPersonId.
  const { itemTemplateId, listInstanceId, locationId, personId, saverId, completionTime, isMarkedNA } =
    property;
  const { resultId, resultDouble, resultText } = property;
  addRow(context, ItemAudit, {
    id: randomId(),
    itemTemplateId: itemTemplateId ?? null,
    listInstanceId: listInstanceId ?? null,
    locationId: locationId ?? null,
    personId: personId ?? null,
    saverId: saverId ?? null,
    completionTime: completionTime ?? null,
    isMarkedNA: isMarkedNA ?? null,
    resultId: resultId ?? null,
    resultDouble: resultDouble ?? null,
    resultText: resultText ?? null,
    auditPersonId: context.personId,
    auditComment,
    createTime: nowIn(context),
    updateTime: nowIn(context),
  });
}

/** Brings the rows of a property with several choices in line with its new value. */
function changeChosen(context: ServerContext, property: LocatedRow, chosen: readonly string[]): void {
  // Includes choices that are inactive by now, so that one chosen again gets its old row back and
  // no second one.
  const known = context.query(sql`SELECT * FROM ItemResultValue WHERE itemResultId = ${String(property.id)}`);
  for (const row of known) {
    // With A active and B inactive, choosing B and C turns A off and B on, and the loop below adds
    // C. An empty choice turns all of them off.
    const active = chosen.includes(String(row.resultId)) ? 1 : 0;
    if (row.active !== active)
      changeRow(context, ItemResultValue, row, { active, updateTime: nowIn(context) });
  }
  for (const resultId of chosen)
    if (!known.some((row) => row.resultId === resultId))
      addRow(context, ItemResultValue, {
        id: randomId(),
        itemResultId: property.id ?? null,
        resultId,
        createTime: nowIn(context),
        updateTime: nowIn(context),
      });
}

/** Changes the value of a closed work order, which only the server does. */
function updateProperty(input: UpdateWorkOrderInstancePropertyInput, context: ServerContext): LocatedRow {
  const personId = requirePerson(context);
  const property = requireRow(context, WorkOrderInstanceProperty, "WorkOrderInstanceProperty", input.id);
  const [template] = context.query(
    sql`SELECT type, isMultiResult FROM ItemTemplate WHERE id = ${property.itemTemplateId ?? null}`,
  );
  const kind = template as unknown as PropertyKind;
  // The default steps in only when no time was sent. An explicit null stays null.
  const { property: value, completionTimestamp = nowIn(context) } = input;
  // The type of the item decides which column takes the value.
  const key = getResultKeyByType(kind, value);
  const isEmpty = isNothing(value);
  // Nothing is a valid value and clears the property, so it skips the check.
  if (!isEmpty) checkValue(key, value, kind);
  if (key === "photos") throw new GraphQLError("Photos of a closed work order stay as they are");

  // Has to come before the changes below, while the row still holds the earlier value.
  keepEarlierValue(context, property, input.auditComment ?? null);
  if (key === "resultIds")
    changeChosen(
      context,
      property,
      ((value ?? []) as readonly string[]).flatMap((id) => getId(id) ?? []),
    );
  // Writes all three result columns, so nothing is left over in the other two: 298 for
  // resultDouble sets resultText and resultId to null. With several choices all three are null, as
  // those have rows of their own. After clearing, personId is null and saverId still tells who did
  // it.
  return changeRow(context, WorkOrderInstanceProperty, property, {
    resultDouble: key === "resultDouble" && !isEmpty ? Number(value) : null,
    resultText: key === "resultText" && !isEmpty ? String(value) : null,
    resultId: key === "resultId" && !isEmpty ? getId(String(value)) : null,
    isMarkedNA: 0,
    personId: isEmpty ? null : personId,
    saverId: personId,
    completionTime: isEmpty ? null : completionTimestamp,
    updateTime: nowIn(context),
  });
}

export const workOrderAnswers: Answers = {
  Query: {
    allWorkOrderInstances: connection("workOrderInstances", "WorkOrderInstance", { everywhere: true }),
    allWorkOrderTemplates: connection("workOrderTemplates", "WorkOrderTemplate", { everywhere: true }),
    allWorkOrderPeople: connection("people", "Person", { everywhere: true }),
    allInstanceManualEmails: (_, args, context) => {
      requirePerson(context);
      // Stays undefined without a filter, which lets all e-mails through, whereas an empty list
      // lets none through.
      const ids = args.filter?.instanceIds?.map(parseGlobalId);
      const emails = readRecords<ManualEmail>(context.database(), EMAIL);
      return pageOf(
        emails.filter(({ instanceId }) => !ids || ids.includes(instanceId)),
        args,
      );
    },
  },
  InstanceManualEmail: {
    sentByPerson: ({ personId }, _, context) =>
      context.query(sql`SELECT * FROM Person WHERE id = ${personId ?? null}`)[0] ?? null,
  },
  Mutation: {
    /** This server sends no e-mails. It only stores what would have been sent. */
    createInstanceManualEmail({ instanceId, emailAddresses }, context) {
      // The checks run in this order, so a work order that may not be sent gets that message even
      // when the list of addresses is empty too.
      const personId = requirePerson(context);
      const order = requireRow(context, WorkOrderInstance, "WorkOrderInstance", instanceId);
      const [template] = context.query(
        sql`SELECT allowListInstanceManualEmails AS isAllowed FROM ListTemplate WHERE id = ${order.listId ?? null}`,
      );
      // A list template that cannot be found counts as one that does not allow it.
      if (!template?.isAllowed) throw new GraphQLError("Work orders of this kind are not sent by e-mail");
      if (emailAddresses.length === 0) throw new GraphQLError("There is nobody to send it to");
      const instanceManualEmail: ManualEmail = {
        id: randomId(),
        instanceId: String(order.id),
        emailAddresses,
        createTimestamp: nowIn(context),
        personId,
      };
      // Written only after all checks have passed, so a refused attempt leaves no trace in the
      // list of e-mails.
      writeRecord(context.database(), EMAIL, instanceManualEmail);
      return { instanceManualEmail };
    },
    updateWorkOrderInstanceProperty: (input, context) => ({
      workOrderInstanceProperty: updateProperty(input, context),
    }),
  },
};
