/** Always undefined, because unit tests call `installBuildSettings` instead. */
export const buildConfiguration: unknown = undefined
