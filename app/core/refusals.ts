// The server's reasons against a request. It speaks English alone, and tablets recognise them by these very words. So none is
// ever reworded, as tablets with an older version know only today's.

export const REFUSALS = {
  changed: "This request has changed since you opened it.",
  timesChanged: "The times have changed since you opened this request.",
  gone: "This request is not there any more.",
  withdrawn: "This request was withdrawn.",
  ownRequest: "Another manager decides on your own request.",
  noAnswer: "The coworker has not agreed yet.",
  rejected: "The coworker has said no.",
  shiftBegun: "This shift has already begun.",
  shiftGone: "This shift is no longer on the schedule.",
  shiftTaken: "This shift is no longer open.",
  shiftInTrade: "This shift is part of a trade.",
  otherTrade: "There is another request for one of the shifts.",
  tradeChanged: "The shifts have changed since this trade was asked for.",
  tradeOver: "You can no longer accept this trade.",
  availabilityGone: "This availability was withdrawn.",
  scheduleGone: "There is no such schedule any more",
  noTimeOff: "Time off is not possible there at that time.",
  busy: "You already work at that time.",
  withoutRole: "You don't have the role of this shift.",
} as const;

/** For these, people read other words. */
export const SHIFT_NOT_OWN = "This shift is not yours.";
export const SENSOR_NOT_ACTIVE = "The sensor is not active";

const NAME = "%{name}";
/** Reasons that begin with somebody's first name. */
export const REFUSALS_ABOUT_SOMEBODY = {
  approved: "%{name} has already approved this request.",
  denied: "%{name} has already denied this request.",
  gone: "%{name} no longer works here.",
  busy: "%{name} already works at that time.",
  withoutRole: "%{name} doesn't have the role of the shift.",
} as const;

type AboutSomebody = keyof typeof REFUSALS_ABOUT_SOMEBODY;

const endOf = (reason: AboutSomebody) => REFUSALS_ABOUT_SOMEBODY[reason].slice(NAME.length);

export const sayAboutSomebody = (reason: AboutSomebody, name: string): string => name + endOf(reason);

/** Of whom a message speaks, if it is one of these reasons. */
export function readAboutSomebody(message: string) {
  const reasons = Object.keys(REFUSALS_ABOUT_SOMEBODY) as AboutSomebody[];
  const reason = reasons.find((key) => message.endsWith(endOf(key)));
  return reason && { reason, name: message.slice(0, -endOf(reason).length) };
}
