/*
 * Gathers in one batch all that a new attempt needs: the new list with its children, the columns
 * that tie it to the earlier one, a link to the item that asked for it, the deletion of an
 * unfinished earlier attempt, and the counts. The earlier list and its newest link are read first,
 * since the other steps take their values from them. The counts stand last in the batch, after the
 * rows they depend on.
 */
import { nowInSeconds } from "../../core/time";
import { dbManager, insertRows, updateRow } from "../../database";
import { ItemResultSubListInstance } from "../../database/entities/itemResults";
import { ListInstance } from "../../database/entities/lists";
import { countLists, getAncestorListInstanceIds } from "../counts/recount";
import { ListTemplate } from "../ListTemplate";
import { creates, type CreatingBatch } from "./creates";
import { createWithChildren } from "./createWithChildren";

/**
 * Starts a list over: a new one from the same template replaces it, also below its item. The earlier attempt is no
 * longer among the lists of the day, but can be looked at. If it was completed, it stays so.
 */
export async function retryList(listInstanceId: string, personId: string | null): Promise<CreatingBatch> {
  const connection = dbManager.connections.write;
  const [lists, links, savedValues] = connection.getRepositories(
    "ListInstance",
    "ItemResultSubListInstance",
    "ItemTemplateSavedValue",
  );
  const earlier = await lists.findOne({ where: { id: listInstanceId } });
  if (!earlier?.listId) throw new Error("There is no such list on this device");
  await ListTemplate.validateItemTemplates(earlier.listId);

  const link = await links.findOne({ where: { listInstanceId, active: 1 }, order: { createTime: "DESC" } });
  // Holds the item result only if a link exists and no rule made it. For a rule's link it is false
  // and without a link undefined, and in both cases no template path is read.
  const place = link?.ruleActionId == null && link?.itemResultId;
  // A list that is its own root passes null on, or the new attempt would have the list it replaces
  // as its root.
  const isOwnRoot = earlier.rootListInstanceId === null || earlier.rootListInstanceId === listInstanceId;
  const attempt = await createWithChildren({
    listTemplateId: earlier.listId,
    instanceTitle: earlier.instanceTitle,
    displayTimestamp: earlier.displayTime,
    deadlineTimestamp: earlier.deadline,
    expireTimestamp: earlier.expireTime,
    assignedId: earlier.assignedId,
    isTopLevel: earlier.isTopLevel !== 0,
    rootListInstanceId: isOwnRoot ? null : earlier.rootListInstanceId,
    templatePath: place ? await savedValues.getItemTemplatePath(place) : undefined,
  });

  const now = nowInSeconds();
  // The deletion only waits in this repository until getQueries puts it into the batch below.
  if (earlier.completionTime === null) await lists.deleteWithChildren(listInstanceId);
  const above = (await getAncestorListInstanceIds(listInstanceId)).filter((id) => id !== listInstanceId);
  // The parentId stays that of the first attempt: if B replaced A and C now replaces B, both B and
  // C carry the id of A.
  return creates(attempt.id, [
    ...attempt,
    ...updateRow(ListInstance, {
      id: attempt.id,
      parentId: earlier.parentId ?? listInstanceId,
      createPersonId: personId,
      workflowInstanceId: earlier.workflowInstanceId,
      workflowStateInstanceId: earlier.workflowStateInstanceId,
      referenceId: earlier.referenceId,
    }),
    ...(link
      ? insertRows(ItemResultSubListInstance, [
          {
            itemResultId: link.itemResultId,
            ruleActionId: link.ruleActionId,
            listInstanceId: attempt.id,
            locationId: link.locationId,
            createdPersonId: personId,
            // Later than the other links, since the newest one counts as the present attempt.
            createTime: Math.max(now, (link.createTime ?? 0) + 1),
            updateTime: now,
            active: 1,
          },
        ])
      : []),
    ...lists.getQueries(),
    ...countLists([attempt.id, ...above], null),
  ]);
}
