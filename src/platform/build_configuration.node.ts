/** Not needed in unit tests, because they set the build settings with `installBuildSettings`. */
export const buildConfiguration: unknown = undefined
