// Makes the Android and iOS projects from the production build, or refreshes them. Both are git-ignored:
// whatever they need beyond Capacitor's templates is written here, and written the same at every run.
import { execFileSync } from 'node:child_process'
import { copyFileSync, existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { build, loadEnv } from 'vite'
import { drawAndroidPictures, drawIosPictures } from './nativePictures.mjs'
import { recordShell } from './shell.mjs'

process.chdir(fileURLToPath(new URL('..', import.meta.url)))

const read = (file) => readFileSync(file, 'utf8')
const env = loadEnv('production', '.')
const { version, versionCode, devDependencies } = JSON.parse(read('package.json'))
const pushFile = env.VITE_ANDROID_PUSH_FILE
const social =
  env.VITE_SOCIAL_APP_ID && env.VITE_SOCIAL_LINK
    ? { id: env.VITE_SOCIAL_APP_ID, link: env.VITE_SOCIAL_LINK }
    : undefined

// The tool needs a newer Node than the project does, so npx brings one along, which arrives by an install script.
function cap(...args) {
  const tools = ['-p', 'node@24', '-p', `@capacitor/cli@${devDependencies['@capacitor/android']}`]
  execFileSync('npx', ['-y', '--ignore-scripts=false', '--loglevel=error', ...tools, 'cap', ...args], {
    stdio: 'inherit',
  })
}

/** Stops at a template that has changed, which would otherwise give an app that lacks something. */
function edit(file, pattern, replacement) {
  const text = read(file)
  if (text.search(pattern) < 0) throw new Error(`${file} has no ${pattern}`)
  writeFileSync(file, text.replace(pattern, replacement))
}

/** Adds each line before `place`, unless the file has it. */
function add(file, place, lines) {
  for (const line of lines) if (!read(file).includes(line)) edit(file, place, (found) => `${line}\n${found}`)
}

/** The template's activity, with the one thing that no plugin tells: the phone's brand. */
const mainActivity = (namespace) => `package ${namespace};

import android.os.Build;
import android.os.Bundle;
import com.getcapacitor.BridgeActivity;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;

public class MainActivity extends BridgeActivity {
    @CapacitorPlugin(name = "Brand")
    public static class BrandPlugin extends Plugin {
        @PluginMethod
        public void read(PluginCall call) {
            call.resolve(new JSObject().put("brand", Build.BRAND));
        }
    }

    @Override
    protected void onCreate(Bundle state) {
        registerPlugin(BrandPlugin.class);
        super.onCreate(state);
    }
}
`

// The social platform answers to an activity of a fixed name under the app's id.
const socialActivity = 'ee.forgr.plugin.capacitor_wechat.WechatResponseActivity'
const socialEntry = `        <activity android:name="${socialActivity}" android:exported="false" android:launchMode="singleTask"
            android:taskAffinity="\${applicationId}" android:theme="@android:style/Theme.Translucent.NoTitleBar" />
        <activity-alias android:name="\${applicationId}.wxapi.WXEntryActivity" android:exported="${!!social}"
            android:targetActivity="${socialActivity}" />
`

function fitAndroid(appId) {
  const gradle = 'android/app/build.gradle'
  edit(gradle, /applicationId ".*"/, `applicationId "${appId}"`)
  edit(gradle, /versionCode \d+/, `versionCode ${versionCode}`)
  edit(gradle, /versionName ".*"/, `versionName "${version}"`)
  // The least that the file system and the in-app browser run on.
  edit('android/variables.gradle', /minSdkVersion = \d+/, 'minSdkVersion = 26')

  // The app is always light, and so are the bars around it.
  edit(
    'android/app/src/main/res/values/styles.xml',
    /Theme\.AppCompat\.(DayNight|Light)\.NoActionBar/,
    'Theme.AppCompat.Light.NoActionBar',
  )

  const permission = (name, upToSdk) =>
    `    <uses-permission android:name="android.permission.${name}"${upToSdk ? ` android:maxSdkVersion="${upToSdk}"` : ''} />`
  const manifest = 'android/app/src/main/AndroidManifest.xml'
  add(manifest, /<\/manifest>/, [
    permission('CAMERA'),
    permission('READ_EXTERNAL_STORAGE', 32),
    permission('WRITE_EXTERNAL_STORAGE', 32),
    permission('POST_NOTIFICATIONS'),
    permission('REQUEST_INSTALL_PACKAGES'),
    '    <uses-feature android:name="android.hardware.camera" android:required="false" />',
    '    <queries><package android:name="com.tencent.mm" /></queries>',
  ])
  edit(manifest, /^( +<activity android:name="ee\.[^]*?targetActivity.*\n)?(?= +<\/application>)/m, () => socialEntry)

  // A video that could not be compressed passes through the bridge in one piece.
  edit(manifest, /<application( android:largeHeap="true")?/, '<application android:largeHeap="true"')

  const [, namespace] = /namespace\W+([\w.]+)/.exec(read(gradle))
  writeFileSync(
    `android/app/src/main/java/${namespace.replaceAll('.', '/')}/MainActivity.java`,
    mainActivity(namespace),
  )

  const services = 'android/app/google-services.json'
  if (pushFile) copyFileSync(pushFile, services)
  else rmSync(services, { force: true })
}

const usageTexts = {
  NSCameraUsageDescription: '用于拍摄车辆、证件及单据的照片和视频',
  NSMicrophoneUsageDescription: '用于拍摄车辆视频时录制声音',
  NSPhotoLibraryUsageDescription: '用于从相册选择要上传的照片和视频',
  NSPhotoLibraryAddUsageDescription: '用于将照片、视频和二维码保存到相册',
}

const pushRegistration = `
    func application(_ application: UIApplication, didRegisterForRemoteNotificationsWithDeviceToken deviceToken: Data) {
        NotificationCenter.default.post(name: .capacitorDidRegisterForRemoteNotifications, object: deviceToken)
    }

    func application(_ application: UIApplication, didFailToRegisterForRemoteNotificationsWithError error: Error) {
        NotificationCenter.default.post(name: .capacitorDidFailToRegisterForRemoteNotifications, object: error)
    }`

// The social plugin waits for this notification, which Capacitor does not post; without it no answer arrives.
const socialAnswer =
  '        NotificationCenter.default.post(name: Notification.Name("capacitorContinueUserActivity"), object: ["userActivity": userActivity])'

const array = (texts) => `<array>${texts.map((text) => `<string>${text}</string>`).join('')}</array>`
const plist = (entries) =>
  `<?xml version="1.0" encoding="UTF-8"?>\n<plist version="1.0"><dict>${entries}</dict></plist>\n`

/** The store wants to know why the preferences and the file system are used. */
function addPrivacyManifest(project) {
  const reason = (category, code) => `
  <dict>
    <key>NSPrivacyAccessedAPIType</key><string>NSPrivacyAccessedAPICategory${category}</string>
    <key>NSPrivacyAccessedAPITypeReasons</key><array><string>${code}</string></array>
  </dict>`
  const reasons = reason('UserDefaults', 'CA92.1') + reason('FileTimestamp', 'C617.1')
  const name = 'PrivacyInfo.xcprivacy'
  writeFileSync(`ios/App/App/${name}`, plist(`<key>NSPrivacyAccessedAPITypes</key><array>${reasons}</array>`))

  if (read(project).includes(name)) return
  const file = `A11CE0000000000000000001 /* ${name} */`
  const resource = `A11CE0000000000000000002 /* ${name} in Resources */`
  add(project, /\/\* End PBXBuildFile/, [`\t\t${resource} = {isa = PBXBuildFile; fileRef = ${file}; };`])
  add(project, /\/\* End PBXFileReference/, [
    `\t\t${file} = {isa = PBXFileReference; lastKnownFileType = text.xml; path = ${name}; sourceTree = "<group>"; };`,
  ])
  add(project, /^\t+\w+ \/\* config\.xml \*\/,/m, [`\t\t\t\t${file},`])
  add(project, /^\t+\w+ \/\* config\.xml in Resources \*\/,/m, [`\t\t\t\t${resource},`])
}

function fitIos(appId) {
  const project = 'ios/App/App.xcodeproj/project.pbxproj'
  edit(project, /PRODUCT_BUNDLE_IDENTIFIER = .*;/g, `PRODUCT_BUNDLE_IDENTIFIER = ${appId};`)
  edit(project, /MARKETING_VERSION = .*;/g, `MARKETING_VERSION = ${version};`)
  edit(project, /CURRENT_PROJECT_VERSION = .*;/g, `CURRENT_PROJECT_VERSION = ${versionCode};`)
  // The oldest engine of the build.
  edit(project, /IPHONEOS_DEPLOYMENT_TARGET = .*;/g, 'IPHONEOS_DEPLOYMENT_TARGET = 15.4;')

  const info = 'ios/App/App/Info.plist'
  function set(key, value) {
    const entryOrEnd = new RegExp(`^\\t<key>${key}</key>[^]*?(?=^\\t<key>|^</dict>)|(?=</dict>\\s*</plist>)`, 'm')
    edit(info, entryOrEnd, `\t<key>${key}</key>\n\t${value}\n`)
  }
  for (const [key, text] of Object.entries(usageTexts)) set(key, `<string>${text}</string>`)
  set('LSApplicationQueriesSchemes', array(['weixin', 'weixinULAPI', 'weixinURLParamsAPI']))
  const urlType = social ? `<dict><key>CFBundleURLSchemes</key>${array([social.id])}</dict>` : ''
  set('CFBundleURLTypes', `<array>${urlType}</array>`)
  // The system's own screens, such as the photo picker, speak the app's language.
  edit(info, /(?<=CFBundleDevelopmentRegion<\/key>\s*<string>)[^<]*/, 'zh_CN')
  addPrivacyManifest(project)

  add('ios/App/App/AppDelegate.swift', /}\s*$/, [pushRegistration])
  add('ios/App/App/SceneDelegate.swift', /^.*shared\.scene\(scene, continue: userActivity\)/m, [socialAnswer])
  // Signing for the store turns "development" into "production".
  const push = '<key>aps-environment</key><string>development</string>'
  const links = social
    ? `<key>com.apple.developer.associated-domains</key>${array([`applinks:${new URL(social.link).host}`])}`
    : ''
  writeFileSync('ios/App/App/App.entitlements', plist(push + links))
  // Of the social platform's library the linker would leave out what only extends a class, and that part needs C++.
  // Xcode would also embed an empty copy of the library, for which the store refuses the app.
  add(project, /^\t+INFOPLIST_FILE = /gm, [
    '\t\t\t\tCODE_SIGN_ENTITLEMENTS = App/App.entitlements;',
    '\t\t\t\tOTHER_LDFLAGS = "$(inherited) -ObjC -lc++";',
    '\t\t\t\tPACKAGE_SKIP_AUTO_EMBEDDING_STATIC_BINARY_FRAMEWORKS = YES;',
  ])
}

if (pushFile && !existsSync(pushFile)) throw new Error(`VITE_ANDROID_PUSH_FILE names ${pushFile}, which is not there`)
if (social && !/^https:\/\/.+\/$/.test(social.link)) throw new Error('VITE_SOCIAL_LINK must be https and end in /')

await build({ logLevel: 'warn' })
for (const platform of ['android', 'ios']) cap(existsSync(platform) ? 'sync' : 'add', platform)
const { appId } = JSON.parse(read('android/app/src/main/assets/capacitor.config.json'))
fitAndroid(appId)
fitIos(appId)
await drawAndroidPictures()
await drawIosPictures()

console.log(`\nandroid/ and ios/ hold ${appId} ${version} (${versionCode}).`)
const needs = [
  [env.VITE_API_URL?.startsWith('https://'), 'VITE_API_URL is no https address: the shells reach no back end.'],
  [env.VITE_RSA_PUBLIC_KEY, "VITE_RSA_PUBLIC_KEY is not set: passwords are encrypted with the sample's key."],
  [env.VITE_SHARE_URL, 'VITE_SHARE_URL is not set: shared links lead nowhere.'],
  [env.VITE_APP_ID, 'VITE_APP_ID is not set: the app has a sample id.'],
  [social, 'VITE_SOCIAL_APP_ID or VITE_SOCIAL_LINK is not set: the shells offer nothing of the social platform.'],
  [!social || env.VITE_MINI_PROGRAM_ID, 'VITE_MINI_PROGRAM_ID is not set: no file can be picked from a chat.'],
  [pushFile, 'VITE_ANDROID_PUSH_FILE is not set: Android receives no push messages.'],
  [env.VITE_UPDATE_PUBLIC_KEY, 'VITE_UPDATE_PUBLIC_KEY is not set: the shells take no update packages.'],
  [
    recordShell(),
    `Raise the version: shells of ${version} with other plugins exist, and would get packages they can't run.`,
  ],
]
for (const [met, warning] of needs) if (!met) console.warn(`Warning: ${warning}`)
