/** Does nothing, because browsers don't let the app delete the data of other sites. */
export const clearWebData = async (): Promise<void> => {}
