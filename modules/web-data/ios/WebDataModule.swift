import ExpoModulesCore
import WebKit

public class WebDataModule: Module {
  public func definition() -> ModuleDefinition {
    Name("WebData")

    AsyncFunction("clear") { (promise: Promise) in
      // The calls of the app itself keep their cookies apart from those of the pages.
      HTTPCookieStorage.shared.removeCookies(since: .distantPast)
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
