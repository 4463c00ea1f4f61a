import { GraphQLError } from "graphql";
import { resolvePlainly } from "../../app/graphql/execution/plainResolver";
import { type Answers, type FieldAnswer, homeOf } from "./context";
import { requirePerson } from "./rights";

/**
 * With nobody signed in, a device may know how to reach the people of its own location and what they did there, and of no
 * others.
 */
const ofColleagues: FieldAnswer<Readonly<Record<string, unknown>>> = (person, args, context, info) => {
  if (homeOf(person, context) !== context.locationId) requirePerson(context);
  return resolvePlainly(person, args, context, info);
};

export const peopleAnswers: Answers = {
  Person: {
    /** Devices get the PINs with their location's rows, to check them without a network. Nobody else needs one. */
    pin() {
      throw new GraphQLError("UNAUTHORIZED");
    },
    emails: ofColleagues,
    phoneNumbers: ofColleagues,
    lastLoginTimestamp: ofColleagues,
    points: ofColleagues,
    latestClockPunch: ofColleagues,
  },
};
