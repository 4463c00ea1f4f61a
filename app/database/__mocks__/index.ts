const repository = { exists: async () => true, find: async () => [] };

/** For screens over operations that a test answers: every list is on the device, and nothing else is read. */
export const dbManager = {
  runReadQuery: async () => [],
  connections: { read: { getRepository: () => repository } },
};
