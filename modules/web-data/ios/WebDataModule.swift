import ExpoModulesCore
import WebKit

public class WebDataModule: Module {
  public func definition() -> ModuleDefinition {
    Name("WebData")

    AsyncFunction("clear") { (promise: Promise) in
      // iOS keeps cookies in two places: one for the app, one for its web views. Clear both.
      HTTPCookieStorage.shared.removeCookies(since: .distantPast)
      // Responses to the requests of the app, which can contain personal data.
      URLCache.shared.removeAllCachedResponses()
      DispatchQueue.main.async {
        WKWebsiteDataStore.default().removeData(
          ofTypes: WKWebsiteDataStore.allWebsiteDataTypes(),
          modifiedSince: .distantPast
        ) {
          promise.resolve()
        }
      }
    }
  }
}
