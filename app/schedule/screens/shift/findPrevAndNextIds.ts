/** For an id that isn't in the list, the next one is the first. */
export const findPrevAndNextIds = (currentId: string | undefined, allIds: readonly string[]) => {
  const position = allIds.findIndex((id) => id === currentId);
  return { previousId: allIds[position - 1] ?? null, nextId: allIds[position + 1] ?? null };
};
