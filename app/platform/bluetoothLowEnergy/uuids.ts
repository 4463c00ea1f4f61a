/** The end of long ids that also have a short form. */
const BASE = "-0000-1000-8000-00805f9b34fb";

export const longUuid = (uuid: string): string => {
  const id = uuid.toLowerCase();
  if (id.length === 4) return `0000${id}${BASE}`;
  return id.length === 8 ? id + BASE : id;
};
