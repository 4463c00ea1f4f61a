import { toPhoneNumber } from "../../core/text/contacts";
import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { Email, type Person, PersonHasGroup, Phone } from "../entities";
import type { RowOf } from "../entities/declare";
import { BaseRepository } from "./BaseRepository";

interface Owner {
  readonly personId: string;
  readonly companyId: string | null;
}

function phoneFrom(text: string) {
  if (!/\d/.test(text)) throw new Error("A phone number needs digits");
  return { number: toPhoneNumber(text), typedNumber: text.trim() };
}

/**
 * Finds the address or phone that people see as theirs. It comes first in queries, though it may not be marked as
 * primary. A change marks it then, since coworkers see only what is marked.
 */
const shownFirst = (personId: string) =>
  ({ where: { personId, active: 1 }, order: { primary: "DESC", id: "ASC" } }) as const;

export class PersonRepository extends BaseRepository<typeof Person> {
  /** Changes the person's e-mail address. An empty one removes it, undefined leaves it. */
  async configurePrimaryEmail({
    companyId,
    email,
    personId,
  }: Owner & { readonly email?: string | null }): Promise<void> {
    if (email == null) return;
    const emails = new BaseRepository(this.connection, Email);
    const known = await emails.findOne(shownFirst(personId));
    if (known && email === "") emails.update({ id: known.id, active: 0 });
    else if (known && email !== known.email) emails.update({ id: known.id, email, primary: 1 });
    else if (!known && email !== "") {
      const now = nowInSeconds();
      emails.create({
        id: newId(),
        email,
        companyId,
        personId,
        primary: 1,
        active: 1,
        createTime: now,
        updateTime: now,
      });
    }
    this.append(emails.getQueries());
  }

  /** Changes the person's phone number in the same way. A carrier alone changes the phone that is there. */
  async configurePrimaryPhone({
    personId,
    companyId,
    phoneNumber,
    mobileCarrierId,
  }: Owner & {
    readonly phoneNumber?: string | null;
    readonly mobileCarrierId?: string | null;
  }): Promise<void> {
    if (phoneNumber == null && !mobileCarrierId) return;
    const given = phoneNumber ? phoneFrom(phoneNumber) : undefined;
    const phones = new BaseRepository(this.connection, Phone);
    const known = await phones.findOne(shownFirst(personId));
    if (known) {
      const changes: Partial<RowOf<typeof Phone>> = {};
      if (given && given.number !== known.number) changes.number = given.number;
      if (given && given.typedNumber !== known.typedNumber) changes.typedNumber = given.typedNumber;
      if (mobileCarrierId && mobileCarrierId !== known.mobileCarrierId)
        changes.mobileCarrierId = mobileCarrierId;
      if (phoneNumber === "") changes.active = 0;
      else if (Object.keys(changes).length > 0) changes.primary = 1;
      if (Object.keys(changes).length > 0) phones.update({ id: known.id, ...changes });
    } else if (given) {
      const now = nowInSeconds();
      phones.create({
        ...given,
        id: newId(),
        companyId,
        mobileCarrierId,
        personId,
        primary: 1,
        active: 1,
        createTime: now,
        updateTime: now,
      });
    }
    this.append(phones.getQueries());
  }

  /**
   * Gives the person exactly these roles. With `formerRoleIds`, among which somebody chose them, roles that came or went
   * in the meantime stay as they are. One that the person had before gets its old row back.
   */
  async changeRoles(
    personId: string,
    roleIds: readonly string[],
    locationId: string | null,
    formerRoleIds?: readonly string[],
  ): Promise<void> {
    const memberships = new BaseRepository(this.connection, PersonHasGroup);
    const known = await memberships.find({ where: { personId } });
    for (const { id, groupId, active } of known) {
      const isHeld = groupId !== null && roleIds.includes(groupId);
      const isUntouched = formerRoleIds?.includes(groupId ?? "") === isHeld;
      if (isHeld !== Boolean(active) && !isUntouched) memberships.update({ id, active: Number(isHeld) });
    }
    for (const groupId of roleIds)
      if (!known.some((membership) => membership.groupId === groupId))
        memberships.create({ personId, groupId, locationId });
    this.append(memberships.getQueries());
  }
}
