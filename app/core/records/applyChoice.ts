/**
 * Gives the ids that are there `now` what somebody has ticked and unticked: they have `chosen`, where they had found
 * `before`. What came or went in the meantime stays so.
 */
export const applyChoice = (
  before: readonly string[],
  chosen: readonly string[],
  now: readonly string[],
): readonly string[] => [
  ...now.filter((id) => chosen.includes(id) || !before.includes(id)),
  ...chosen.filter((id) => !before.includes(id) && !now.includes(id)),
];
